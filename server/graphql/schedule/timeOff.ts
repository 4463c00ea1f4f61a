/*
 * Reads, saves and lists requests for time off and other availability. A request has one row at
 * each location where it counts, each in that location's database and with the same id, and
 * `placesOf` brings them together again. Whoever changes a request gets those places from
 * `requireRequest` and writes back through `saveRequest`, one location at a time. `decisionOf` and
 * `columnsOf` translate between the columns of a row and a decision. The queries at the end show a
 * request once, however many rows it has, and hide its reasons from people who may not read them.
 */
import { GraphQLError } from "graphql";
import { REFUSALS } from "../../../app/core/refusals";
import { ScheduleAvailability } from "../../../app/database/entities";
import { parseGlobalId } from "../../../app/graphql/execution/ids";
import { allOf, anyOf, sql } from "../../../app/graphql/execution/sql";
import type { Arguments } from "../../../app/graphql/schema/inputs";
import type { Decision } from "../../data/scheduling";
import type { Row } from "../../data/tables";
import { addRow, changeRow } from "../changes";
import { pageOf } from "../connections";
import { type Answers, type LocatedRow, nowIn, type ServerContext } from "../context";
import { rowsWhere } from "../rows";
import { isOwnOrScheduler, requireOwnOrScheduler, requireReadable } from "./decisions";
import { everywhere, locationsOf, writeAt } from "./places";

/**
 * Serves both as the name under which rows are looked up and as the type in global ids.
 */
export const REQUEST_TYPE = "ScheduleAvailability";

/** One location at which a request counts. Its rows there have the same id and say the same. */
export interface RequestPlace {
  /**
   * The context of the location that holds the row. Rights have to be checked, and changes
   * written, with this one.
   */
  readonly there: ServerContext;
  readonly row: LocatedRow;
}

/**
 * An id that can't be parsed arrives as null. In SQL nothing equals null, so the result is empty,
 * as for a request that doesn't exist.
 */
const placesOf = (context: ServerContext, id: string | null): readonly RequestPlace[] =>
  everywhere(context).flatMap((there) =>
    rowsWhere(there, REQUEST_TYPE, (request) => sql`${request}.id = ${id}`).map((row) => ({ there, row })),
  );

/**
 * The first row stands for the whole request, which works as long as each change is written to all
 * its places.
 */
export function requireRequest(context: ServerContext, globalId: string) {
  const places = placesOf(context, parseGlobalId(globalId));
  const [first] = places;
  if (!first) throw new GraphQLError(REFUSALS.withdrawn);
  return { places, request: first.row, there: first.there };
}

/** Adds the row of a location, or changes it. A request that was withdrawn there counts again. */
export const saveRequest = (context: ServerContext, there: ServerContext, values: Row): LocatedRow =>
  writeAt(context, there, () => {
    // Looks for inactive rows too, so a request that comes back to a location reuses its row
    // instead of adding a second one with the same id.
    const [known] = there.query(sql`SELECT * FROM ScheduleAvailability WHERE id = ${values.id ?? null}`);
    // `locationId` comes after the values because these may be copied from the row of another
    // location.
    const row = { ...values, locationId: there.locationId, updateTime: nowIn(there) };
    return known
      ? changeRow(there, ScheduleAvailability, known, row)
      : addRow(there, ScheduleAvailability, row);
  });

/**
 * The column `approved` has three states: null is pending, 1 approved and 0 denied.
 */
export const decisionOf = (request: Row): Decision => ({
  status: request.approved === null ? "PENDING_APPROVAL" : request.approved ? "APPROVED" : "DENIED",
  approverId: request.approverId as string | null,
  approverReason: request.approverReason as string | null,
  approvedTime: request.approveTime as number | null,
});

/**
 * The time tells whether there is a decision: without one `approved` becomes null whatever the
 * status says, and `decisionOf` reads it back as pending.
 */
export const columnsOf = ({ status, approverId, approverReason, approvedTime }: Decision): Row => ({
  approved: approvedTime === null ? null : status === "APPROVED" ? 1 : 0,
  approverId,
  approverReason,
  approveTime: approvedTime,
});

/** First requests still to come, the next one first. Then those that are over, the last one first. */
function byUse(requests: readonly LocatedRow[], now: number): readonly LocatedRow[] {
  // Time off that has begun but not ended isn't over, nor is one that ends this very second.
  const isOver = ({ endTime }: LocatedRow) => Number(endTime) < now;
  const sorted = requests.toSorted((a, b) => Number(a.startTime) - Number(b.startTime));
  // Starts on days -60, -50, 10 and 20 become 10, 20, -50, -60 if the first two are over.
  return [...sorted.filter((request) => !isOver(request)), ...sorted.filter(isOver).toReversed()];
}

type Filter = NonNullable<Arguments["Query"]["allScheduleAvailabilities"]["filter"]>;

/** One person's requests at all locations make one list; those of everybody are for this location. */
function findRequests(context: ServerContext, filter: Partial<Filter>): readonly LocatedRow[] {
  const { types, startTimestamp, filterByRejected } = filter;
  // Null means that no single person is asked for.
  const personId = requireReadable(context, filter.personId);
  // `endTime` is compared with the start of the filter, so time off that is under way at that
  // moment is included. A pending request counts as not rejected: `filterByRejected` false gives
  // pending and approved ones, true just the denied.
  const found = (personId === null ? [context] : everywhere(context)).flatMap((there) =>
    rowsWhere(there, REQUEST_TYPE, (request) =>
      allOf(
        personId !== null && sql`${request}.personId = ${personId}`,
        types && sql`${request}.type IN ${anyOf(types)}`,
        startTimestamp != null && sql`${request}.endTime > ${startTimestamp}`,
        filterByRejected != null && sql`(coalesce(${request}.approved, 1) = 0) = ${filterByRejected ? 1 : 0}`,
      ),
    ),
  );
  // A request that counts at two locations was found twice, and the map keeps one row for each id.
  return byUse([...new Map(found.map((row) => [row.id, row])).values()], nowIn(context));
}

/**
 * Gives null instead of an error, so that others can still read the rest of the request.
 */
const forReaders =
  (column: "reason" | "approverReason") =>
  (request: LocatedRow, _: unknown, context: ServerContext): unknown =>
    isOwnOrScheduler(context, request.personId) ? request[column] : null;

export const timeOffAnswers: Answers = {
  Query: {
    allScheduleAvailabilities: (_, args, context) => pageOf(findRequests(context, args.filter ?? {}), args),
    scheduleAvailability(_, { id }, context) {
      // An unknown id gives null, while a request of somebody else is refused, so the right is
      // checked just when there is a row.
      const [place] = placesOf(context, parseGlobalId(id));
      if (place) requireOwnOrScheduler(context, String(place.row.personId));
      return place?.row ?? null;
    },
  },
  ScheduleAvailability: {
    reason: forReaders("reason"),
    approverReason: forReaders("approverReason"),
    // The hours of a week or an exception have those of the whole.
    locations: ({ id, locationIds }, _, context) =>
      locationsOf(
        locationIds
          ? everywhere(context).filter((there) =>
              (locationIds as unknown as string[]).includes(there.locationId),
            )
          : placesOf(context, String(id)).map(({ there }) => there),
      ),
    // Only requests that are part of a week or an exception have one.
    repetition: ({ repetition = null }) => repetition,
  },
};
