/*
 * Answers the queries for shifts, availabilities and their combined list of events, and creates
 * requests for availability. The queries turn their filters into SQL conditions, find rows through
 * rowsWhere or the shared finders, and cut pages from the result. An availability's `approved`
 * column carries its state: null while it waits, then 1 or 0. Creating one asks for the scheduling
 * right as soon as it concerns somebody else or comes approved already.
 */
import { GraphQLError } from "graphql";
import { ScheduleAvailability } from "../../app/database/entities";
import { parseGlobalId, parseGlobalIds } from "../../app/graphql/execution/ids";
import { rootRows } from "../../app/graphql/execution/plainResolver";
import { allOf, anyOf, type Sql, sql } from "../../app/graphql/execution/sql";
import type { Arguments } from "../../app/graphql/schema/inputs";
import { enums } from "../../app/graphql/types/enums";
import { randomId } from "../connection/secrets";
import { readRecord } from "../data/records";
import { addRow } from "./changes";
import { pageOf, rowsEverywhere } from "./connections";
import { type Answers, homeOf, type LocatedRow, nowIn, type ServerContext } from "./context";
import { requireRight } from "./rights";
import { rowsWhere } from "./rows";

/**
 * Both shift queries go through here, so the plain list and the paged one find the same shifts.
 * Other locations are searched only when the filter asks for it.
 */
const findShifts = (
  args: Arguments["Query"]["scheduleShifts"],
  context: ServerContext,
): Promise<readonly LocatedRow[]> =>
  args.filter?.includeAllLocations
    ? rowsEverywhere("scheduleShifts", "ScheduleShift", args, context)
    : (rootRows("scheduleShifts", "ScheduleShift", args, context) as Promise<readonly LocatedRow[]>);

/**
 * Types that aren't in this map are shown as "AVAILABLE" by findEvents.
 */
const { PREFERRED, TIMEOFF } = enums.AvailabilityTypeEnum;
const eventTypes = new Map<unknown, string>([
  [PREFERRED, "PREFERRED"],
  [TIMEOFF, "TIMEOFF"],
]);

/**
 * Null has to be tested before the truth of the value, or a waiting request would count as denied.
 */
const statusOf = ({ approved }: LocatedRow) =>
  approved === null ? "PENDING_APPROVAL" : approved ? "APPROVED" : "DENIED";

/** Shifts and availabilities in one list, by their start. */
function findEvents({ filter }: Arguments["Query"]["allScheduleEvents"], context: ServerContext) {
  const { dataType, personIds, excludePersonIds, requestStatus, startTimestamp, endTimestamp } = filter ?? {};
  // Keeps what overlaps the span, not just what lies inside it. For a span from 100 to 200, a row
  // from 50 to 101 is found, while one from 50 to 100 or from 200 to 250 isn't. The comparison
  // with null lets 0 count as a real bound.
  const isMeant = (row: Sql) =>
    allOf(
      personIds && sql`${row}.personId IN ${anyOf(parseGlobalIds(personIds))}`,
      excludePersonIds && sql`${row}.personId NOT IN ${anyOf(parseGlobalIds(excludePersonIds))}`,
      startTimestamp != null && sql`${row}.endTime > ${startTimestamp}`,
      endTimestamp != null && sql`${row}.startTime < ${endTimestamp}`,
    );
  // Without dataType both kinds are wanted; an empty list wants neither.
  const isWanted = (type: "SHIFT" | "AVAILABILITY") => !dataType || dataType.includes(type);
  // Asking for certain states makes this a search for requests. Shifts have no such state, so they
  // are then left out altogether, while "ANY" brings them back.
  const isRequest = requestStatus && !requestStatus.includes("ANY");
  const shifts = isWanted("SHIFT") && !isRequest ? rowsWhere(context, "ScheduleShift", isMeant) : [];
  const availabilities = isWanted("AVAILABILITY") ? rowsWhere(context, "ScheduleAvailability", isMeant) : [];
  // Gives both kinds the same outer fields, so that they can be sorted and paged together;
  // `object` adds the row itself under the name of its kind.
  const eventOf = (row: LocatedRow, type: string, object: object) => ({
    id: row.id,
    type,
    active: 1,
    submitTimestamp: row.createTime,
    updateTimestamp: row.updateTime,
    startTime: row.startTime,
    ...object,
  });
  // The sort is stable, so a shift comes before an availability that starts at the same time.
  return [
    ...shifts.map((scheduleShift) => eventOf(scheduleShift, "SHIFT", { scheduleShift })),
    ...availabilities
      .filter((row) => !isRequest || requestStatus.includes(statusOf(row)))
      .map((scheduleAvailability) =>
        eventOf(scheduleAvailability, eventTypes.get(scheduleAvailability.type) ?? "AVAILABLE", {
          scheduleAvailability,
        }),
      ),
  ].toSorted((a, b) => Number(a.startTime) - Number(b.startTime));
}

export const scheduleAnswers: Answers = {
  Query: {
    scheduleShifts: (_, args, context) => findShifts(args, context),
    allScheduleShifts: async (_, args, context) => pageOf(await findShifts(args, context), args),
    allScheduleAvailabilities: (_, args, context) => {
      const { personId, types, startTimestamp } = args.filter ?? {};
      const found = rowsWhere(context, "ScheduleAvailability", (row) =>
        allOf(
          personId && sql`${row}.personId = ${parseGlobalId(personId)}`,
          types && sql`${row}.type IN ${anyOf(types)}`,
          startTimestamp != null && sql`${row}.endTime > ${startTimestamp}`,
        ),
      );
      // Sorting comes before paging, since a page cut from unsorted rows would hold the wrong
      // ones.
      return pageOf(
        found.toSorted((a, b) => Number(a.startTime) - Number(b.startTime)),
        args,
      );
    },
    allScheduleEvents: (_, args, context) => pageOf(findEvents(args, context), args),
  },
  ScheduleShift: {
    location: (shift, _, context) =>
      rowsWhere(context, "Location", (location) => sql`${location}.id = ${homeOf(shift, context)}`, shift)[0],
    stations: (shift, _, context) => {
      // The station is kept in a record under the shift's id and not in the shift's row. Without
      // such a record the condition compares with null, which matches nothing, and the list is
      // empty.
      const place = readRecord<{ readonly stationId: string }>(
        context.database(shift),
        "ShiftStation",
        String(shift.id),
      );
      return rowsWhere(
        context,
        "Station",
        (station) => sql`${station}.id = ${place?.stationId ?? null}`,
        shift,
      );
    },
  },
  Mutation: {
    // Without a personId in the input, the request is for whoever is signed in.
    createScheduleAvailability(input, context) {
      const personId = input.personId ? parseGlobalId(input.personId) : context.personId;
      if (!personId) throw new GraphQLError("It is nobody's availability");
      // People may ask for themselves freely, but approving needs the right even for one's own
      // request, or the approval could simply be sent along.
      if (input.isApproved || personId !== context.personId)
        requireRight(context, ({ isSchedulingAdminAndUp }) => isSchedulingAdminAndUp);
      // An end equal to the start is refused too, as it would leave no time in between.
      if (input.endTimestamp <= input.startTimestamp) throw new GraphQLError("The end is before the start");
      const { companyId, locationId } = context;
      // Read once, so that an approval given at creation bears the same time as the creation
      // itself.
      const time = nowIn(context);
      // A new availability is either approved or undecided. Without an approval, the approver and
      // the time of approval stay null along with it.
      return {
        scheduleAvailability: addRow(context, ScheduleAvailability, {
          id: randomId(),
          companyId,
          locationId,
          personId,
          type: input.type,
          allDay: input.allDay ? 1 : 0,
          startTime: input.startTimestamp,
          endTime: input.endTimestamp,
          reason: input.reason ?? null,
          approved: input.isApproved ? 1 : null,
          approverId: input.isApproved ? context.personId : null,
          approveTime: input.isApproved ? time : null,
          createTime: time,
          updateTime: time,
        }),
      };
    },
  },
};
