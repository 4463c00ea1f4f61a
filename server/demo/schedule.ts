import {
  ScheduleAvailability,
  ScheduleAvailabilityOccurrence,
  ScheduleEvent,
  ScheduleShift,
  ScheduleShiftActivity,
  Station,
} from "../../app/database/entities";
import { enums } from "../../app/graphql/types/enums";
import type { LocationDatabase } from "../data/locationDatabase";
import { writeRecord } from "../data/records";
import type { RoleName } from "./content/people";
import { companyId, locationIdOf, personIdOf, roleIdOf } from "./location";
import { createWriter, idOf, type Writer, withoutWritten } from "./rows";

const DAY = 86_400;
const MINUTE = 60;

interface WeeklyShift {
  readonly place: string;
  readonly station: string;
  readonly person: string;
  readonly role: RoleName;
  /** 0 is Monday. */
  readonly days: readonly number[];
  readonly from: number;
  readonly to: number;
}

const shift = (
  person: string,
  role: RoleName,
  days: readonly number[],
  from: number,
  to: number,
  station: string,
  place = "Harborside Kitchen",
): WeeklyShift => ({ place, station, person, role, days, from, to });

/** Hours of the clock on the wall. */
const week: readonly WeeklyShift[] = [
  shift("Maria Alvarez", "General manager", [1, 2, 3, 4, 5], 10, 18.5, "Office"),
  shift("Daniel Okafor", "Chef", [2, 3, 4, 5, 6], 12, 22, "Pass"),
  shift("Priya Raman", "Kitchen", [0, 1, 2, 3, 4], 7, 15, "Prep"),
  shift("Tom Becker", "Kitchen", [2, 3, 4, 5, 6], 15, 23.5, "Grill"),
  shift("Lucía Herrera", "Kitchen", [3, 4, 5, 6, 0], 15, 23.5, "Cold line"),
  shift("Hannah Lindqvist", "Front of house", [1, 2, 3, 4, 5], 11, 19, "Window tables"),
  shift("Marcus Bell", "Front of house", [3, 4, 5], 16, 23, "Terrace"),
  shift("Aiko Tanaka", "Front of house", [2, 3, 4, 5, 6], 16, 23, "Bar"),
  shift("Tom Becker", "Kitchen", [0], 8, 16, "Grill", "Old Mill Kitchen"),
  shift("Marcus Bell", "Kitchen", [0, 1], 8, 16, "Dish room", "Old Mill Kitchen"),
  shift("Maria Alvarez", "General manager", [0], 9, 17, "Office", "Old Mill Kitchen"),
];

const stationIdOf = (name: string) => idOf("station", name);

/** A shift on a certain day. Times are unix seconds. */
export interface DatedShift {
  readonly id: string;
  readonly personId: string;
  readonly role: RoleName;
  readonly station: string;
  readonly start: number;
  readonly end: number;
}

const atHour = (day: Date, hour: number) =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate(), 0, hour * 60).getTime() / 1000;

/** Last week's shifts, this week's and next week's. */
export function shiftsAround(now: number, place: string): readonly DatedShift[] {
  const today = new Date(now * 1000);
  const monday = today.getDate() - ((today.getDay() + 6) % 7);
  return [-7, 0, 7].flatMap((offset) =>
    week
      .filter((entry) => entry.place === place)
      .flatMap(({ person, role, station, days, from, to }) =>
        days.map((weekday) => {
          const day = new Date(today.getFullYear(), today.getMonth(), monday + offset + weekday);
          const start = atHour(day, from);
          const personId = personIdOf(person);
          return {
            id: idOf("shift", place, person, start),
            personId,
            role,
            station,
            start,
            end: atHour(day, to),
          };
        }),
      ),
  );
}

export function writeShift(write: Writer, { id, personId, role, start, end }: DatedShift, now: number): void {
  const times = { createTime: Math.min(now, start - 7 * DAY), updateTime: Math.min(now, start - 7 * DAY) };
  write(ScheduleShift, {
    id,
    parentId: id,
    personId,
    groupId: roleIdOf(role),
    startTime: start,
    endTime: end,
    currentPublishedVersion: 1,
    ...times,
  });
  const breakStart = (start + end) / 2 - 15 * MINUTE;
  write(ScheduleShiftActivity, {
    id: idOf("planned break", id),
    scheduleShiftId: id,
    type: enums.ShiftActivityTypeEnum.BREAK,
    paid: 0,
    minutes: 30,
    scheduledStartTime: breakStart,
    scheduledEndTime: breakStart + 30 * MINUTE,
    ...times,
  });
}

/** What the schedule has from its first day, beside the shifts. */
export function writeStaffing(write: Writer, place: string, now: number): void {
  for (const name of new Set(week.map(({ station }) => station)))
    write(Station, { id: stationIdOf(name), name });
  const midnight = atHour(new Date(now * 1000), 0);
  const { TIMEOFF, UNAVAILABLE } = enums.AvailabilityTypeEnum;
  const wishes = [
    { person: "Aiko Tanaka", type: TIMEOFF, from: 9, days: 3, reason: "My sister gets married", approved: 1 },
    { person: "Tom Becker", type: TIMEOFF, from: 12, days: 1, reason: "Dentist", approved: null },
    { person: "Priya Raman", type: UNAVAILABLE, from: 6, days: 1, reason: "Evening class", approved: 1 },
  ] as const;
  for (const { person, type, from, days, reason, approved } of wishes) {
    const id = idOf("availability", person, from);
    write(ScheduleAvailabilityOccurrence, { id: idOf("occurrence", id) });
    write(ScheduleEvent, { id: idOf("event", id) });
    write(ScheduleAvailability, {
      id,
      companyId,
      locationId: locationIdOf(place),
      personId: personIdOf(person),
      type,
      allDay: 1,
      startTime: midnight + from * DAY,
      endTime: midnight + (from + days) * DAY - 1,
      reason,
      approved,
      approverId: approved ? personIdOf("Maria Alvarez") : null,
      approveTime: approved ? now - DAY : null,
      createTime: now - 2 * DAY,
      updateTime: now - DAY,
    });
  }
}

export function writeShifts(database: LocationDatabase, place: string, now: number): void {
  const missing = withoutWritten(database, "ScheduleShift", shiftsAround(now, place));
  if (missing.length === 0) return;
  const write = createWriter(database);
  for (const dated of missing) {
    writeShift(write, dated, now);
    writeRecord(database, "ShiftStation", { id: dated.id, stationId: stationIdOf(dated.station) });
  }
}
