import { nowInSeconds } from "../../core/time";
import { parseEitherId, parseGlobalId } from "../execution/ids";
import { allOf, raw, type Sql, sql } from "../execution/sql";
import { idOfPresent } from "./permissions";
import type { RootFields } from "./rootField";

// Written into the SQL: a bound number may arrive as a real one, and whole days need a division of integers.
const DAY = raw("86400");
const PUNCH_WINDOW = raw("coalesce((SELECT punchWindow FROM CompanyGlobalSettings LIMIT 1), 0)");

/**
 * The punches of the shift's person that touch the shift, which the company's punch window widens on both sides. An
 * open punch lasts until now. One that began two days before, or ended two days after, was forgotten and is no part
 * of the shift.
 */
const isOfShift = (punch: Sql, shiftId: string | null): Sql =>
  sql`${punch}.active = 1 AND ${punch}.id IN (
    SELECT own.id FROM ScheduleShift shift JOIN ClockPunch own ON own.personId = shift.personId
    WHERE shift.id = ${shiftId} AND own.clockIn <= shift.endTime + ${PUNCH_WINDOW}
      AND coalesce(own.clockOut, max(own.clockIn, ${nowInSeconds()})) >= shift.startTime - ${PUNCH_WINDOW}
      AND own.clockIn / ${DAY} >= shift.startTime / ${DAY} - 1
      AND coalesce(own.clockOut / ${DAY} <= shift.endTime / ${DAY} + 1, 1))`;

export const timeClockFields = {
  clockPunches: {
    where: (punch, { args: { filter }, context }) =>
      allOf(
        sql`${punch}.active = 1 AND ${punch}.personId = ${idOfPresent(context.personId)}`,
        filter?.payPeriodStartTimestamp != null && sql`${punch}.clockIn >= ${filter.payPeriodStartTimestamp}`,
        filter?.payPeriodEndTimestamp != null && sql`${punch}.clockIn <= ${filter.payPeriodEndTimestamp}`,
      ),
    order: { clockIn: "ASC" },
  },
  clockPunchesForShift: {
    where: (punch, { args: { filter } }) => isOfShift(punch, parseGlobalId(filter?.scheduleShiftId)),
    order: { clockIn: "ASC" },
  },
  scheduleShifts: {
    where: (shift, { args: { filter } }) =>
      allOf(
        filter?.personId && sql`${shift}.personId = ${parseEitherId(filter.personId)}`,
        filter?.startingAfterTimestamp != null && sql`${shift}.startTime > ${filter.startingAfterTimestamp}`,
        filter?.startingBeforeTimestamp != null &&
          sql`${shift}.startTime < ${filter.startingBeforeTimestamp}`,
        filter?.endingAfterTimestamp != null && sql`${shift}.endTime > ${filter.endingAfterTimestamp}`,
        filter?.endingBeforeTimestamp != null && sql`${shift}.endTime < ${filter.endingBeforeTimestamp}`,
        filter?.includeUnpublished === false && sql`${shift}.currentPublishedVersion = 1`,
      ),
    order: { startTime: "ASC" },
  },
} satisfies RootFields;
