import type { ScheduleShift } from "../schedule/model/records";
import { MORNING } from "./clock";

const MIDNIGHT = new Date(MORNING).setHours(0, 0, 0, 0) / 1000;

/** Unix seconds of an hour on the day of the tests. From 24 on it is a later day. */
export const atHour = (hour: number): number => MIDNIGHT + hour * 3600;

/** A shift between two hours of that day, by default Ana's. */
export const shiftAt = (start: number, end: number, fields: Partial<ScheduleShift> = {}): ScheduleShift => ({
  id: `${start}-${end}`,
  parentId: `family of ${fields.id ?? `${start}-${end}`}`,
  person: { id: "ana", firstName: "Ana", lastName: "Ruiz" },
  role: { id: "cook", name: "Cook" },
  startTimestamp: atHour(start),
  endTimestamp: atHour(end),
  ...fields,
});
