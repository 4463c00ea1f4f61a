/*
 * Decides whether locations grant time off, by the notice they need, their blocked days and the
 * limits of their groups. `requireTimeOffAllowed` goes through the given locations, collects codes
 * from `reasonsAgainst` for each and throws one refusal for them all. Nothing is written here, so
 * callers have to run it before they save. Times are in seconds, and each rule is read from the
 * location's own database.
 */
import { GraphQLError } from "graphql";
import { REFUSALS } from "../../../app/core/refusals";
import { fromSeconds } from "../../../app/core/time";
import { sql } from "../../../app/graphql/execution/sql";
import { enums } from "../../../app/graphql/types/enums";
import { readRecord } from "../../data/records";
import { SCHEDULING_SETTINGS, type SchedulingSettings } from "../../data/scheduling";
import { nowIn, type ServerContext } from "../context";
import { workplacesOf } from "./workplaces";

interface TimeSpan {
  readonly startTime: number;
  readonly endTime: number;
}

interface TimeOff extends TimeSpan {
  readonly id: string;
  readonly personId: string;
}

/**
 * Spans that merely touch don't overlap: one that ends at 100 is clear of one that starts at 100.
 */
const overlaps = (a: TimeSpan, start: number, end: number) => a.startTime < end && a.endTime > start;

/** Why the person's roles allow no time off then, or null: each may have a limit of people who are off on one day. */
function limitOf(there: ServerContext, { id, personId, startTime, endTime }: TimeOff): string | null {
  const roles = there.query(
    sql`SELECT settings.groupId, settings.timeOffRequestsDayLimit AS most FROM GroupLocationSettings settings
      JOIN Person_Has_Group member ON member.groupId = settings.groupId AND member.active = 1
      WHERE member.personId = ${personId} AND most IS NOT NULL`,
  );
  for (const { groupId = null, most } of roles) {
    // Needs its own check, because the test below looks at the time off of others and finds
    // nothing if there is none.
    if (most === 0) return "ERROR_TIMEOFF_NOT_ALLOWED";
    // Pending requests take up room as well as approved ones. The request itself is left out, so
    // that changing it doesn't count it against its own limit.
    const others = there.query(
      sql`SELECT startTime, endTime FROM ScheduleAvailability
        WHERE active = 1 AND type = ${enums.AvailabilityTypeEnum.TIMEOFF} AND coalesce(approved, 1) = 1
          AND id <> ${id} AND startTime < ${endTime} AND endTime > ${startTime}
          AND personId IN (SELECT personId FROM Person_Has_Group WHERE groupId = ${groupId} AND active = 1)
          AND personId NOT IN (SELECT id FROM Person WHERE active = 0)`,
    ) as unknown as readonly TimeSpan[];
    // Most people are off on a day on which somebody's time off begins.
    const isFull = others.some((first) => {
      // Time off that began before the request is looked at from the request's first day. With a
      // limit of 2, a request from Tuesday to Thursday and others from Monday to Wednesday and
      // Wednesday to Friday, Tuesday has one and Wednesday two, so Wednesday is full.
      const day = fromSeconds(Math.max(first.startTime, startTime)).startOf("day");
      const next = day.add(1, "day").unix();
      return others.filter((other) => overlaps(other, day.unix(), next)).length >= Number(most);
    });
    if (isFull) return "ERROR_DAILY_TIMEOFF_LIMIT_EXCEEDED";
  }
  return null;
}

function reasonsAgainst(there: ServerContext, request: TimeOff): readonly string[] {
  const [company] = there.query(sql`SELECT daysBeforeTimeOff FROM CompanyGlobalSettings`);
  // Counts whole days from midnight: with 14 days of notice, anybody who asks on 12 March, at
  // whatever hour, can be off from the start of 26 March. Without a setting it is the start of
  // today.
  const earliest = fromSeconds(nowIn(there))
    .startOf("day")
    .add(Number(company?.daysBeforeTimeOff ?? 0), "day");
  const { blocked = [] } =
    readRecord<SchedulingSettings>(there.database(), "SchedulingSettings", SCHEDULING_SETTINGS) ?? {};
  // The rules don't stop at the first that fails, so a location can appear under several codes.
  // The filter drops the false and null of those that are kept.
  return [
    request.startTime < earliest.unix() && "ERROR_INSUFFICIENT_ADVANCE_NOTICE",
    blocked.some(({ start, end }) => overlaps(request, start, end)) && "ERROR_TIMEOFF_BLOCKED_DATE",
    limitOf(there, request),
  ].filter((code) => typeof code === "string");
}

/**
 * Refuses a request for time off that some locations do not grant. The refusal tells which ones, so that people can ask
 * the others alone.
 */
export function requireTimeOffAllowed(
  context: ServerContext,
  places: readonly ServerContext[],
  request: TimeOff,
): void {
  const workplaces = workplacesOf(context, request.personId).map(({ locationId }) => locationId);
  const refused: Record<string, string[]> = {};
  for (const there of places) {
    // The location of the sender's context passes even if it isn't among the person's workplaces.
    const mayWork = there.locationId === context.locationId || workplaces.includes(there.locationId);
    // Where the person has no work, that is the one reason given, and the location's rules aren't
    // read.
    const codes = mayWork ? reasonsAgainst(there, request) : ["ERROR_MULTI_LOCATION_NO_ROLE"];
    for (const code of codes) (refused[code] ??= []).push(there.locationId);
  }
  // Thrown after the loop so that the map is complete. Readers split the message at " errorMap:"
  // and parse the rest as JSON, so nothing may follow it.
  if (Object.keys(refused).length > 0)
    throw new GraphQLError(`${REFUSALS.noTimeOff} errorMap:${JSON.stringify(refused)}`);
}
