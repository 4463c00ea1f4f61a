import type { ScheduleShift } from "../schedule/model/records";
import { MORNING } from "./clock";

const MIDNIGHT = new Date(MORNING).setHours(0, 0, 0, 0) / 1000;

/** Unix seconds of an hour on the day on which all tests take place; 24 and more are on the days after it. */
export const atHour = (hour: number): number => MIDNIGHT + hour * 3600;

/** From one hour to another of that day. It is Ana's unless the fields say something else. */
export const shiftAt = (start: number, end: number, fields: Partial<ScheduleShift> = {}): ScheduleShift => ({
  id: `${start}-${end}`,
  parentId: `family of ${fields.id ?? `${start}-${end}`}`,
  person: { id: "ana", firstName: "Ana", lastName: "Ruiz" },
  role: { id: "cook", name: "Cook" },
  startTimestamp: atHour(start),
  endTimestamp: atHour(end),
  ...fields,
});
