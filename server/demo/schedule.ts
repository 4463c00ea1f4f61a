/*
 * Turns a fixed weekly plan into demo schedule records around a given moment. The templates in
 * `week` become dated shifts through `dayOfWeek` and `atHour`, and `writeShifts` hands them to
 * `writeShift`, which stores the shift, its break and its station. `writeStaffing` stores the
 * stations and the wishes for time off, whose dates count from today. Times are unix seconds
 * worked out on the local calendar. Ids are built from names and times, so separate functions
 * arrive at the same id without passing it around.
 */
import { idOf } from "../../app/core/uuid";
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
import type { ScheduleDay, ShiftDetails } from "../data/scheduling";
import type { RoleName } from "./content/people";
import { companyId, locationIdOf, personIdOf, roleIdOf } from "./location";
import { createWriter, type Writer, withoutWritten } from "./rows";

const DAY = 86_400;
const MINUTE = 60;

/**
 * One row gives the same hours on several weekdays in one place. Other hours or a second place
 * need another row, as Tom Becker has for Monday.
 */
interface WeeklyShift {
  readonly place: string;
  readonly station: string;
  readonly person: string;
  readonly role: RoleName;
  /** 0 is Monday. */
  readonly days: readonly number[];
  /**
   * Both hours are applied to the same day, so an end after midnight has to be written as more
   * than 24: 25 would become one o'clock on the next day.
   */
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

/** Hours are local. */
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

/**
 * The name alone makes the id, so "Grill" is the same station in both kitchens, and `writeShift`
 * can point to it without looking it up.
 */
export const stationIdOf = (name: string) => idOf("station", name);

/** A shift on a certain day, in unix seconds. */
export interface DatedShift {
  readonly id: string;
  readonly personId: string;
  readonly role: RoleName;
  readonly station: string;
  readonly start: number;
  readonly end: number;
}

/** Unix seconds of a local hour, such as 18.5. */
export const atHour = (day: Date, hour: number): number =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate(), 0, hour * 60).getTime() / 1000;

/**
 * Offsets in days from this week's Monday. They have to be multiples of 7, or the weekday numbers
 * in `week` would land on other weekdays.
 */
const WEEKS = [-7, 0, 7];

/** A day of this week, or of one so many days before or after. */
function dayOfWeek(now: number, offset: number, weekday: number): Date {
  const today = new Date(now * 1000);
  // `getDay` counts from Sunday, and this shift makes Monday 0: Wednesday goes from 3 to 2, Sunday
  // from 0 to 6. On Wednesday the 2nd the result is 0, which `Date` below reads as the last day of
  // the month before.
  const monday = today.getDate() - ((today.getDay() + 6) % 7);
  return new Date(today.getFullYear(), today.getMonth(), monday + offset + weekday);
}

/**
 * The local midnights of 21 days, from last week's Monday to next week's Sunday.
 */
const daysAround = (now: number) =>
  WEEKS.flatMap((offset) =>
    Array.from({ length: 7 }, (_, weekday) => atHour(dayOfWeek(now, offset, weekday), 0)),
  );

/** Last week's shifts, this week's and next week's. */
export function shiftsAround(now: number, place: string): readonly DatedShift[] {
  // The result is grouped by week and then by row of `week`, not ordered by time, so a caller that
  // needs the earliest shift has to sort it.
  return WEEKS.flatMap((offset) =>
    week
      .filter((entry) => entry.place === place)
      .flatMap(({ person, role, station, days, from, to }) =>
        days.map((weekday) => {
          const day = dayOfWeek(now, offset, weekday);
          // The start goes into the id below, so the id stays the same however often the list is
          // built within a week. `writeShiftRequests` relies on this when it builds the list again
          // to refer to stored shifts.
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

/** The first second of a day, so many days from now. */
export const startOfDay = (now: number, days: number): number => {
  // Counts calendar days instead of adding multiples of `DAY`, because a day on which the clocks
  // change has 23 or 25 hours and the sum would miss midnight.
  const today = new Date(now * 1000);
  return atHour(new Date(today.getFullYear(), today.getMonth(), today.getDate() + days), 0);
};

/** Any shift, also an open one, which nobody has. */
export type AnyShift = Omit<DatedShift, "personId"> & { readonly personId: string | null };

export function writeShift(database: LocationDatabase, write: Writer, shift: AnyShift, now: number): void {
  const { id, personId, role, station, start, end } = shift;
  // A shift counts as created a week before it starts, but not later than now. For one that starts
  // in ten days, a week before is still three days ahead, so `now` is taken.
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
  // Puts the half hour around the middle of the shift: from 10:00 to 18:30 the middle is 14:15, so
  // the break runs from 14:00 to 14:30.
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
  // Has the same id as the shift, which ties the two records together.
  writeRecord<ShiftDetails>(database, "ShiftDetails", {
    id,
    stationIds: [stationIdOf(station)],
    // The bar closes when the last guest has left.
    isVolume: station === "Bar",
  });
}

interface Wish {
  readonly person: string;
  readonly type: keyof typeof enums.AvailabilityTypeEnum;
  /** Days from today. */
  readonly from: number;
  readonly days: number;
  readonly reason: string;
  /**
   * 1 is approved, 0 is denied and null is not decided yet.
   */
  readonly approved: 0 | 1 | null;
  readonly answer?: string;
  /**
   * Without it the wish counts for Harborside Kitchen alone.
   */
  readonly places?: readonly string[];
}

const bothKitchens = ["Harborside Kitchen", "Old Mill Kitchen"];
const wishes: readonly Wish[] = [
  { person: "Aiko Tanaka", type: "TIMEOFF", from: 9, days: 3, reason: "My sister gets married", approved: 1 },
  {
    person: "Tom Becker",
    type: "TIMEOFF",
    from: 12,
    days: 1,
    reason: "Dentist",
    approved: null,
    places: bothKitchens,
  },
  {
    person: "Marcus Bell",
    type: "TIMEOFF",
    from: 10,
    days: 2,
    reason: "Concert",
    approved: 0,
    answer: "Three others are off",
  },
  { person: "Priya Raman", type: "UNAVAILABLE", from: 6, days: 1, reason: "Evening class", approved: 1 },
];

/** Writes everything that the schedule has from its first day on, except the shifts. */
export function writeStaffing(write: Writer, place: string, now: number): void {
  // Takes the stations of the whole plan, whatever the place. The set drops repeats such as
  // "Grill", which would otherwise be written twice under one id.
  for (const name of new Set(week.map(({ station }) => station)))
    write(Station, { id: stationIdOf(name), name });
  for (const wish of wishes) {
    const {
      person,
      type,
      from,
      days,
      reason,
      approved,
      answer = null,
      places = ["Harborside Kitchen"],
    } = wish;
    if (!places.includes(place)) continue;
    // The place is not part of the id, so Tom Becker's dentist visit has one id in both kitchens.
    // Two wishes of one person need different `from` values, or their ids would collide.
    const id = idOf("availability", person, from);
    // Compares with null because a denial is 0, which a plain truth test would take for undecided.
    const isDecided = approved !== null;
    write(ScheduleAvailabilityOccurrence, { id: idOf("occurrence", id) });
    write(ScheduleEvent, { id: idOf("event", id) });
    // The end is the last second of the last day: with `from` 9 and `days` 3, the wish runs from
    // the start of the ninth day from now to the end of the eleventh.
    write(ScheduleAvailability, {
      id,
      companyId,
      locationId: locationIdOf(place),
      personId: personIdOf(person),
      type: enums.AvailabilityTypeEnum[type],
      allDay: 1,
      startTime: startOfDay(now, from),
      endTime: startOfDay(now, from + days) - 1,
      reason,
      approved,
      approverId: isDecided ? personIdOf("Maria Alvarez") : null,
      approverReason: answer,
      approveTime: isDecided ? now - DAY : null,
      createTime: now - 2 * DAY,
      updateTime: now - DAY,
    });
  }
}

/** All days that have shifts are published. */
export function writeShifts(database: LocationDatabase, place: string, now: number): void {
  for (const start of daysAround(now))
    writeRecord<ScheduleDay>(database, "ScheduleDay", { id: idOf("schedule", start), start });
  const write = createWriter(database);
  // The dated shifts pass through `withoutWritten` first, and `writeShift` runs just for those
  // that it gives back.
  for (const dated of withoutWritten(database, "ScheduleShift", shiftsAround(now, place)))
    writeShift(database, write, dated, now);
}
