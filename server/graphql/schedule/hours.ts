import { fromSeconds } from "../../../app/core/time";
import { startOfWeek } from "../../../app/core/time/calendar";
import { anyOf, sql } from "../../../app/graphql/execution/sql";
import { readRecord } from "../../data/records";
import type { ShiftTrade, Wage } from "../../data/scheduling";
import type { LocatedRow, ServerContext } from "../context";
import { weekdayOfStart } from "../rows";
import { publishedShift } from "./findShifts";
import { everywhere } from "./places";

const HOUR = 3600;
/** From this many hours a week on, an hour costs this many times as much. */
const OVERTIME_AFTER = 40;
const OVERTIME_PAY = 1.5;

const toHours = (seconds: number) => Math.round((seconds / HOUR) * 100) / 100;
const overtimeOf = (hours: number) => Math.max(0, hours - OVERTIME_AFTER);

/** The week that a time lies in, up to the first moment of the next one. */
function weekOf(context: ServerContext, time: number): readonly [start: number, end: number] {
  const start = startOfWeek(fromSeconds(time), weekdayOfStart(context));
  return [start.unix(), start.add(7, "day").unix()];
}

/** Seconds that somebody works in a week at all locations, without the shifts of these families. */
const workBesides = (
  context: ServerContext,
  personId: string,
  [start, end]: readonly [number, number],
  families: readonly string[],
): number =>
  everywhere(context)
    .map((there) =>
      there.query(
        sql`SELECT sum(endTime - startTime) AS seconds FROM ScheduleShift
          WHERE personId = ${personId} AND startTime >= ${start} AND startTime < ${end}
            AND active = 1 AND currentPublishedVersion = 1 AND parentId NOT IN ${anyOf(families)}`,
      ),
    )
    .reduce((sum, [found]) => sum + Number(found?.seconds ?? 0), 0);

const lengthOf = ({ startTime, endTime }: LocatedRow) => Number(endTime) - Number(startTime);

/** Hours that somebody works in a shift's week without the shift and with it. */
export function hoursAround(context: ServerContext, personId: string, shift: LocatedRow) {
  const week = weekOf(context, Number(shift.startTime));
  const besides = workBesides(context, personId, week, [String(shift.parentId)]);
  return { without: toHours(besides), withIt: toHours(besides + lengthOf(shift)) };
}

interface WeekOfWork {
  readonly personId: string;
  readonly weekStart: number;
  readonly before: number;
  readonly after: number;
}

/** How a trade or takeover changes the weekly hours of both people. It gives the same after it was approved. */
export function workChanges(
  context: ServerContext,
  { ownerId, coworkerId, shiftId, requestedShiftId }: ShiftTrade,
): readonly WeekOfWork[] {
  const families = [shiftId, requestedShiftId].flatMap((id) => id ?? []);
  const given = publishedShift(context, shiftId);
  const gotten = requestedShiftId === null ? undefined : publishedShift(context, requestedShiftId);
  const shifts = [given, gotten].filter((shift) => shift !== undefined);
  const weeks = new Map(
    shifts
      .map((shift) => weekOf(context, Number(shift.startTime)))
      .toSorted(([a], [b]) => a - b)
      .map((week) => [week[0], week]),
  );
  const changesOf = (personId: string, loses?: LocatedRow, gains?: LocatedRow) =>
    [...weeks.values()].map((week): WeekOfWork => {
      const besides = workBesides(context, personId, week, families);
      const inWeek = (shift?: LocatedRow) =>
        shift && Number(shift.startTime) >= week[0] && Number(shift.startTime) < week[1]
          ? lengthOf(shift)
          : 0;
      return {
        personId,
        weekStart: week[0],
        before: toHours(besides + inWeek(loses)),
        after: toHours(besides + inWeek(gains)),
      };
    });
  return [
    ...(ownerId === null ? [] : changesOf(ownerId, given, gotten)),
    ...changesOf(coworkerId, gotten, given),
  ];
}

export const overtimeChange = (changes: readonly WeekOfWork[]): number =>
  changes.reduce((sum, { before, after }) => sum + overtimeOf(after) - overtimeOf(before), 0);

/** What the changed hours cost more. Null unless everybody's wage is known. */
export function costChange(context: ServerContext, changes: readonly WeekOfWork[]): number | null {
  let sum = 0;
  for (const { personId, before, after } of changes) {
    const wage = readRecord<Wage>(context.database(), "Wage", personId)?.amount;
    if (wage === undefined) return null;
    const costOf = (hours: number) => wage * (hours + (OVERTIME_PAY - 1) * overtimeOf(hours));
    sum += costOf(after) - costOf(before);
  }
  return Math.round(sum * 100) / 100;
}
