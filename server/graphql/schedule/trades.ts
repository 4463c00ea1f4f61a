import { GraphQLError } from "graphql";
import { toGlobalId } from "../../../app/core/globalId";
import { isDeepEqual } from "../../../app/core/records/isDeepEqual";
import { REFUSALS } from "../../../app/core/refusals";
import { parseGlobalId } from "../../../app/graphql/execution/ids";
import { randomId } from "../../connection/secrets";
import { attempt } from "../../data/attempt";
import { readRecord, readRecords, writeRecord } from "../../data/records";
import type { ShiftTrade } from "../../data/scheduling";
import {
  type Answers,
  type FieldAnswer,
  homeOf,
  type LocatedRow,
  nowIn,
  rowOf,
  type ServerContext,
} from "../context";
import { requirePerson } from "../rights";
import { rowNamedBy } from "../rows";
import { isGone } from "./canWork";
import { makesSchedule, requireSeen, UNDECIDED } from "./decisions";
import { publishedShift, timesOf } from "./findShifts";
import { costChange, overtimeChange, workChanges } from "./hours";
import { at, findAnywhere } from "./places";

const RECORD = "ShiftTrade";
const TYPE = "ScheduleShiftTrade";

export const isWaiting = ({ status }: Pick<ShiftTrade, "status">): boolean =>
  status === "PENDING_ACCEPTANCE" || status === "PENDING_APPROVAL";

const shiftsOf = (there: ServerContext, trade: Pick<ShiftTrade, "shiftId" | "requestedShiftId">) =>
  [trade.shiftId, trade.requestedShiftId].map((family) => publishedShift(there, family));

/** Whether one of the shifts has got other times or somebody else, or whoever would get one is gone. */
function isOutdated(there: ServerContext, trade: ShiftTrade): boolean {
  if (trade.isOutdated) return true;
  const { type, requestedShiftId, ownerId, coworkerId, times } = trade;
  const [shift, requested] = shiftsOf(there, trade);
  return (
    shift?.personId !== ownerId ||
    (requestedShiftId !== null && requested?.personId !== coworkerId) ||
    (times !== undefined && !isDeepEqual(times, timesOf(shift, requested))) ||
    isGone(there, coworkerId) ||
    (type === "SWAP" && ownerId !== null && isGone(there, ownerId))
  );
}

/**
 * A request that can't be fulfilled any more has ended, though nobody has answered it. Whoever reads that relies on it, so
 * it stays ended when the shifts are changed back.
 */
function asItStands(there: ServerContext, trade: ShiftTrade): ShiftTrade {
  if (!isWaiting(trade) || !isOutdated(there, trade)) return trade;
  if (trade.isOutdated) return { ...trade, status: "CANCELED" };
  const database = there.database();
  const ended = { ...trade, isOutdated: true, updateTime: nowIn(there) } as const;
  attempt(database, () => writeRecord<ShiftTrade>(database, RECORD, ended));
  return { ...ended, status: "CANCELED" };
}

/** Refuses a request that has ended by itself. Checks that can name the reason come before this one. */
export function requireCurrent(there: ServerContext, trade: ShiftTrade): void {
  if (isOutdated(there, trade)) throw new GraphQLError(REFUSALS.changed);
}

export const readTrades = (context: ServerContext): readonly ShiftTrade[] =>
  readRecords<ShiftTrade>(context.database(), RECORD).map((trade) => asItStands(context, trade));

/** The trades that a shift is in, on either side. */
export const tradesOf = (context: ServerContext, family: unknown): readonly ShiftTrade[] =>
  readRecords<ShiftTrade>(context.database(), RECORD)
    .filter(({ shiftId, requestedShiftId }) => shiftId === family || requestedShiftId === family)
    .map((trade) => asItStands(context, trade));

/** Finds a trade at the location of its shifts, from wherever somebody asks. */
export function requireTrade(context: ServerContext, globalId: string, type: ShiftTrade["type"]) {
  const id = parseGlobalId(globalId) ?? "";
  const found = findAnywhere(context, (there) => readRecord<ShiftTrade>(there.database(), RECORD, id));
  if (found?.found.type !== type) throw new GraphQLError(REFUSALS.gone);
  return { there: found.there, trade: found.found };
}

/** Refuses anybody else, also managers: only the people of the trade may answer. */
export function requireOneOf(personIds: readonly (string | null)[], context: ServerContext): void {
  if (!personIds.includes(requirePerson(context)))
    throw new GraphQLError("This request is not yours to answer.");
}

export function changeTrade(
  there: ServerContext,
  trade: ShiftTrade,
  changes: Partial<Omit<ShiftTrade, "id" | "type">>,
): ShiftTrade {
  const changed = { ...trade, ...changes, updateTime: nowIn(there) };
  writeRecord(there.database(), RECORD, changed);
  return changed;
}

type NewTrade = Pick<
  ShiftTrade,
  "type" | "shiftId" | "requestedShiftId" | "ownerId" | "coworkerId" | "reason" | "isAccepted"
>;
export const addTrade = (there: ServerContext, trade: NewTrade): ShiftTrade => {
  const times = timesOf(...shiftsOf(there, trade));
  requireSeen(there.seen.seenTimes, times, REFUSALS.timesChanged);
  const time = nowIn(there);
  const waiting = {
    ...UNDECIDED,
    status: trade.isAccepted ? "PENDING_APPROVAL" : "PENDING_ACCEPTANCE",
  } as const;
  return changeTrade(
    there,
    { id: randomId(), ...trade, ...waiting, cancelerId: null, createTime: time, updateTime: time },
    { times },
  );
};

export const takesPart = ({ personId }: ServerContext, { ownerId, coworkerId }: ShiftTrade): boolean =>
  personId !== null && [ownerId, coworkerId].includes(personId);

/** The trade in the form of the schema. Its reasons are for those who take part, and for whoever makes the schedule. */
export function showTrade(there: ServerContext, trade: ShiftTrade | undefined): LocatedRow | null {
  if (!trade) return null;
  const { ownerId, coworkerId, approvedTime, createTime, updateTime, status } = trade;
  const mayRead = takesPart(there, trade) || makesSchedule(there);
  return rowOf(there.locationId, {
    recordId: trade.id,
    id: toGlobalId(TYPE, trade.id),
    type: trade.type,
    status,
    tradeAccepted: trade.isAccepted ? 1 : 0,
    isApproved: approvedTime === null ? null : status === "APPROVED" ? 1 : 0,
    isActive: isWaiting(trade) ? 1 : 0,
    requestedReason: mayRead ? trade.reason : null,
    approverReason: mayRead ? trade.approverReason : null,
    approvedTimestamp: approvedTime,
    createTimestamp: createTime,
    updateTimestamp: updateTime,
    ownerId,
    coworkerId,
    approverId: trade.approverId,
    cancelerId: trade.cancelerId,
    shiftId: trade.shiftId,
    requestedShiftId: trade.requestedShiftId,
  });
}

/** What mutations of a trade answer. */
export const tradePayload = (there: ServerContext, trade: ShiftTrade) => ({
  scheduleShiftTrade: showTrade(there, trade),
});

const shiftNamedBy =
  (column: "shiftId" | "requestedShiftId"): FieldAnswer =>
  (trade, _, context) =>
    publishedShift(at(context, homeOf(trade, context)), trade[column]) ?? null;

type Changes = ReturnType<typeof workChanges>;

/** A field that is null for everybody but whoever makes the schedule. */
const forSchedulers =
  (answer: (changes: Changes, trade: ShiftTrade, there: ServerContext) => unknown): FieldAnswer =>
  ({ recordId, ...source }, _, context) => {
    const there = at(context, homeOf(source, context));
    const trade = readRecord<ShiftTrade>(there.database(), RECORD, String(recordId));
    return trade && makesSchedule(there) ? answer(workChanges(there, trade), trade, there) : null;
  };

const weeksOf = (who: "ownerId" | "coworkerId", when: "before" | "after") =>
  forSchedulers((changes, trade) =>
    changes
      .filter(({ personId }) => personId === trade[who])
      .map(({ weekStart, [when]: hours }) => ({ weekStartTimestamp: weekStart, hours })),
  );

/**
 * The coworker's hours before and after a takeover. Cards name the present state first, so the two change places once
 * it is approved.
 */
const hoursOfCoworker = (isFirst: boolean) =>
  forSchedulers((changes, { type, coworkerId, status }) => {
    const week = changes.find(({ personId }) => personId === coworkerId);
    return type === "PICKUP" ? week?.[isFirst === (status === "APPROVED") ? "after" : "before"] : null;
  });

export const tradeAnswers: Answers = {
  Query: {
    scheduleShiftTrade: (_, { id }, context) => {
      const found = findAnywhere(context, (there) =>
        readRecord<ShiftTrade>(there.database(), RECORD, parseGlobalId(id) ?? ""),
      );
      return found && showTrade(found.there, asItStands(found.there, found.found));
    },
  },
  ScheduleShiftTrade: {
    originalShiftOwner: rowNamedBy("Person", "ownerId"),
    requestedShiftOwner: rowNamedBy("Person", "coworkerId"),
    approver: rowNamedBy("Person", "approverId"),
    canceler: rowNamedBy("Person", "cancelerId"),
    scheduleShift: shiftNamedBy("shiftId"),
    requestedShift: shiftNamedBy("requestedShiftId"),
    currentHours: hoursOfCoworker(true),
    projectedHours: hoursOfCoworker(false),
    laborCostChange: forSchedulers((changes, _, there) => costChange(there, changes)),
    overtimeHourChange: forSchedulers(overtimeChange),
    originalShiftOwnerCurrentHoursByWeek: weeksOf("ownerId", "before"),
    originalShiftOwnerProjectedHoursByWeek: weeksOf("ownerId", "after"),
    requestedShiftOwnerCurrentHoursByWeek: weeksOf("coworkerId", "before"),
    requestedShiftOwnerProjectedHoursByWeek: weeksOf("coworkerId", "after"),
  },
};
