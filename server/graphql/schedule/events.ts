/*
 * Answers the query for all schedule events by merging shifts, trades, availabilities and plans
 * into one sorted, paged list. findEvents turns the filter into one test and runs the finder of
 * each wanted type at each place. A finder reads its rows or records, narrows them by time, by
 * rights and by the test, and wraps what is left in the same event shape. The merged events are
 * then made unique by id, sorted and handed to pageOf.
 */
import { allOf, anyOf, type Sql, sql } from "../../../app/graphql/execution/sql";
import type { Arguments, ScheduleEventTypeEnum } from "../../../app/graphql/schema/inputs";
import { enums } from "../../../app/graphql/types/enums";
import { readRecords } from "../../data/records";
import type { ShiftRelease, ShiftTrade } from "../../data/scheduling";
import { isDescending, pageOf } from "../connections";
import type { Answers, LocatedRow, ServerContext } from "../context";
import { rowsWhere } from "../rows";
import { makesSchedule } from "./decisions";
import { createTest, type EventFilter, type EventTest } from "./eventFilter";
import { readRelease } from "./findShifts";
import { everywhere } from "./places";
import { findPlans, type PlanKind } from "./plans";
import { decisionOf } from "./timeOff";
import { readTrades, showTrade, takesPart } from "./trades";

/**
 * The shape shared by all sources, which lets events of different types be sorted together. The
 * times come straight from rows and are turned into numbers when sorting. Plans put their content
 * under a computed key that isn't declared here.
 */
interface ScheduleEvent {
  readonly id: unknown;
  readonly type: ScheduleEventTypeEnum;
  readonly active: 1;
  readonly submitTimestamp: unknown;
  readonly updateTimestamp: unknown;
  readonly startTime: unknown;
  readonly scheduleShift?: unknown;
  readonly scheduleShiftTrade?: unknown;
  readonly scheduleAvailability?: unknown;
}

/**
 * Runs for a single location: "there" is the context of that place, while filter and test are the
 * same for all places.
 */
type Find = (there: ServerContext, filter: EventFilter, test: EventTest) => readonly ScheduleEvent[];

/**
 * Finds whatever overlaps the window, not just what starts in it. With a window from 100 to 200, a
 * shift from 50 to 101 is in, but one from 50 to 100 is out. A missing bound sets no limit, while
 * 0 counts as a bound.
 */
const touches = (row: Sql, { startTimestamp, endTimestamp }: EventFilter) =>
  allOf(
    startTimestamp != null && sql`${row}.endTime > ${startTimestamp}`,
    endTimestamp != null && sql`${row}.startTime < ${endTimestamp}`,
  );

/**
 * The second parameter lets a shift be sorted by the time of its request. Callers of map must wrap
 * this function, or the index would arrive as the submit time.
 */
const shiftEvent = (scheduleShift: LocatedRow, submitTime = scheduleShift.createTime): ScheduleEvent => ({
  id: scheduleShift.id,
  type: "SHIFT",
  active: 1,
  submitTimestamp: submitTime,
  updateTimestamp: scheduleShift.updateTime,
  startTime: scheduleShift.startTime,
  scheduleShift,
});

/**
 * Plain shifts, for a filter that doesn't ask about requests. Naming people leaves out open
 * shifts, which have no person. Excluding people must not do so: in SQL, null NOT IN a filled list
 * is null and would drop the row, hence the coalesce.
 */
const findShifts: Find = (there, filter, { people, excluded }) =>
  rowsWhere(there, "ScheduleShift", (shift) =>
    allOf(
      sql`${shift}.currentPublishedVersion = 1`,
      touches(shift, filter),
      people && sql`${shift}.personId IN ${anyOf(people)}`,
      sql`coalesce(${shift}.personId, '') NOT IN ${anyOf(excluded)}`,
    ),
  ).map((shift) => shiftEvent(shift));

/**
 * In a swap the owner asks, and in a pickup the coworker does. If Priya wants Tom's shift, the
 * request is by Priya and with Tom: it is found under both names, but only excluding Priya removes
 * it.
 */
const requestOf = ({ type, status, ownerId, coworkerId }: ShiftTrade) =>
  type === "SWAP"
    ? { kind: type, status, by: ownerId, with: coworkerId }
    : { kind: type, status, by: coworkerId, with: ownerId };

/** Shifts with a request. An open shift waits for a coworker, so it comes even if nobody has asked for it yet. */
const findShiftsWithRequests: Find = (there, filter, test) => {
  const trades = readTrades(there).filter((trade) => test.isWanted(requestOf(trade)));
  // Later entries of a Map replace earlier ones, so reversing keeps the first trade of each shift.
  // From trades made at 10 and 20, in that order, the 10 stays.
  const asked = new Map(trades.toReversed().map((trade) => [trade.shiftId, trade.createTime]));
  // Includes releases that are closed or belong to an earlier owner. They merely widen the query,
  // and readRelease sorts them out below.
  const released = readRecords<ShiftRelease>(there.database(), "ShiftRelease").map(({ id }) => id);
  const shifts = rowsWhere(there, "ScheduleShift", (shift) =>
    allOf(
      sql`${shift}.currentPublishedVersion = 1`,
      touches(shift, filter),
      sql`${shift}.personId IS NULL OR ${shift}.parentId IN ${anyOf([...asked.keys(), ...released])}`,
    ),
  );
  return shifts.flatMap((shift) => {
    const family = String(shift.parentId);
    const release = readRelease(there, shift);
    // A shift is up for grabs since its release, or since it was created if nobody owns it. Null
    // means that it isn't open.
    const openSince = release?.isOpen ? release.time : shift.personId === null ? shift.createTime : null;
    // An open shift without an owner has a null person here, so it doesn't pass a filter that
    // names people.
    const isOpen =
      openSince !== null &&
      test.isWanted({ kind: "PICKUP", status: "PENDING_ACCEPTANCE", by: shift.personId });
    // A request counts before the opening: a shift released at 100 and asked for at 150 is sorted
    // at 150. One with neither time is dropped.
    const time = asked.get(family) ?? (isOpen ? openSince : null);
    return time == null ? [] : shiftEvent(shift, time);
  });
};

/**
 * The window's start is compared with the time at which the trade was made, not with the time of
 * the shift. Without the right to make the schedule, people get just the trades they take part in.
 */
const findTrades: Find = (there, { startTimestamp }, test) => {
  const seesAll = makesSchedule(there);
  return readTrades(there)
    .filter((trade) => seesAll || takesPart(there, trade))
    .filter(({ createTime }) => createTime >= (startTimestamp ?? 0))
    .filter((trade) => test.isWanted(requestOf(trade)))
    .map((trade) => ({
      id: trade.id,
      type: trade.type === "SWAP" ? "SHIFT_TRADE_SWAP" : "SHIFT_TRADE_PICKUP",
      active: 1,
      submitTimestamp: trade.createTime,
      updateTimestamp: trade.updateTime,
      startTime: trade.createTime,
      scheduleShiftTrade: showTrade(there, trade),
    }));
};

const { PREFERRED, TIMEOFF } = enums.AvailabilityTypeEnum;
/**
 * A stored type other than these two is shown as AVAILABLE.
 */
const typeOf = (type: unknown) =>
  type === TIMEOFF ? "TIMEOFF" : type === PREFERRED ? "PREFERRED" : "AVAILABLE";

/** Coworkers see when somebody is off, but not what others ask for. */
const findAvailabilities: Find = (there, filter, test) => {
  // The limit for coworkers is part of the query, and managers skip it. The status that the filter
  // asks for is derived by decisionOf and therefore tested afterwards on the rows.
  const seesAll = makesSchedule(there);
  return rowsWhere(there, "ScheduleAvailability", (request) =>
    allOf(
      touches(request, filter),
      !seesAll &&
        sql`${request}.personId = ${there.personId} OR (${request}.approved = 1 AND ${request}.type = ${TIMEOFF})`,
    ),
  )
    .filter((request) =>
      test.isWanted({
        kind: request.type === TIMEOFF ? "TIMEOFF" : "AVAILABILITY",
        status: decisionOf(request).status,
        by: request.personId,
      }),
    )
    .map((scheduleAvailability) => ({
      id: scheduleAvailability.id,
      type: typeOf(scheduleAvailability.type),
      active: 1,
      submitTimestamp: scheduleAvailability.createTime,
      updateTimestamp: scheduleAvailability.updateTime,
      startTime: scheduleAvailability.startTime,
      scheduleAvailability,
    }));
};

/**
 * Makes the finder for one kind of plan. The kind also names the field of the event, so
 * "AvailabilityGroup" fills scheduleAvailabilityGroup. Plans count as AVAILABILITY requests, and a
 * filter for TIMEOFF alone finds none.
 */
const findPlanned =
  (kind: PlanKind, type: ScheduleEventTypeEnum): Find =>
  (there, { startTimestamp, endTimestamp }, test) => {
    const seesAll = makesSchedule(there);
    // findPlans is given just the start of the window, so the end is checked here. A missing end
    // becomes Infinity and excludes nothing.
    return findPlans(there, kind, { startTimestamp })
      .filter(
        ({ personId, startTimestamp: start }) =>
          (seesAll || personId === there.personId) && start < (endTimestamp ?? Infinity),
      )
      .filter(({ personId, status }) => test.isWanted({ kind: "AVAILABILITY", status, by: personId }))
      .map((plan) => ({
        id: plan.id,
        type,
        active: 1,
        submitTimestamp: plan.createTimestamp,
        updateTimestamp: plan.updateTimestamp,
        startTime: plan.startTimestamp,
        [`schedule${kind}`]: plan,
      }));
  };

/**
 * The keys are the data types a filter can name. As soon as a filter names a status or a type of
 * request, SHIFT means shifts with requests instead of all published ones.
 */
const sources = {
  SHIFT: (there, filter, test) =>
    (test.asksForRequests ? findShiftsWithRequests : findShifts)(there, filter, test),
  SHIFT_TRADE: findTrades,
  AVAILABILITY: findAvailabilities,
  AVAILABILITY_GROUP: findPlanned("AvailabilityGroup", "AVAILABILITY_GROUP"),
  AVAILABILITY_EXCEPTION: findPlanned("AvailabilityException", "AVAILABILITY_EXCEPTION"),
} as const satisfies Readonly<Record<string, Find>>;

const columns = { SUBMIT_TIME: "submitTimestamp", UPDATE_TIME: "updateTimestamp" } as const;

function findEvents(args: Arguments["Query"]["allScheduleEvents"], context: ServerContext) {
  const filter: EventFilter = args.filter ?? {};
  // Read once per query, because the test is shared by all places and types.
  const deleted = context.query(sql`SELECT id FROM Person WHERE active = 0`);
  const test = createTest(
    filter,
    deleted.map(({ id }) => id),
  );
  // Trades and plans come only if the filter names them.
  const types = filter.dataType ?? (["SHIFT", "AVAILABILITY"] as const);
  const places = filter.includeAllLocations ? everywhere(context) : [context];
  const found = places.flatMap((there) => types.flatMap((type) => sources[type](there, filter, test)));
  const orderBy = args.sortOrder?.orderBy;
  const column = orderBy ? columns[orderBy] : "startTime";
  const way = isDescending(args) ? -1 : 1;
  // An event found twice, for example because dataType repeats a type, is listed once. The sort is
  // stable, so events with equal times keep the order of places and types.
  return [...new Map(found.map((event) => [event.id, event])).values()].toSorted(
    (a, b) => way * (Number(a[column]) - Number(b[column])),
  );
}

/** Shifts, requests and availabilities in one list, by their start unless another order is asked for. */
export const eventAnswers: Answers = {
  Query: { allScheduleEvents: (_, args, context) => pageOf(findEvents(args, context), args) },
};
