/*
 * Takes a trade of two shifts from the request to its end. A new trade waits for the coworker,
 * then for a manager, and until it is approved both shifts stay with their holders. Each mutation
 * first finds the trade and checks who is acting, then its status and, where it matters, the
 * shifts themselves, and writes last. Days can pass between the steps, so accepting and approving
 * read the shifts again instead of relying on what held when the trade was made.
 */
import { GraphQLError } from "graphql";
import { toGlobalId } from "../../../app/core/globalId";
import { REFUSALS } from "../../../app/core/refusals";
import { ScheduleShift } from "../../../app/database/entities";
import type { ShiftTrade } from "../../data/scheduling";
import { changeRow } from "../changes";
import { type Answers, type LocatedRow, nowIn, type ServerContext } from "../context";
import { requirePerson } from "../rights";
import { requireCanWork } from "./canWork";
import { decidedBy, requireDecider, requireSeen, requireUndecided } from "./decisions";
import { isReleased, publishedShift, requireShift, requireUpcoming, timesOf } from "./findShifts";
import { requireOwnShift } from "./pickups";
import { writeAt } from "./places";
import {
  addTrade,
  changeTrade,
  isWaiting,
  requireCurrent,
  requireOneOf,
  requireTrade,
  tradePayload,
  tradesOf,
} from "./trades";

/**
 * Keeps a shift in one open request at a time. A waiting pickup blocks it as much as a waiting
 * swap, while finished trades don't.
 */
function requireTradable(there: ServerContext, shift: LocatedRow): void {
  requireUpcoming(there, shift);
  if (isReleased(there, shift) || tradesOf(there, shift.parentId).some(isWaiting))
    throw new GraphQLError(REFUSALS.otherTrade);
}

/** Both shifts, as long as they are still with the two people who trade them. */
function requireTradedShifts(there: ServerContext, trade: ShiftTrade) {
  // The trade holds only ids, so the current rows are looked up here. If Tom's offered shift has
  // since gone to Priya, its `personId` no longer equals `ownerId` and the trade is refused.
  const shift = publishedShift(there, trade.shiftId);
  const requested = publishedShift(there, trade.requestedShiftId);
  if (!shift || !requested || shift.personId !== trade.ownerId || requested.personId !== trade.coworkerId)
    throw new GraphQLError(REFUSALS.tradeChanged);
  return { shift, requested };
}

/** Two people trade their shifts: one asks, the other one agrees, a manager decides. */
export const swapAnswers: Answers = {
  Mutation: {
    tradeShift({ scheduleShiftParentId, requestedShiftParentId, requestedReason }, context) {
      const personId = requirePerson(context);
      const { there, shift } = requireOwnShift(context, scheduleShiftParentId);
      const { there: elsewhere, shift: requested } = requireShift(context, requestedShiftParentId);
      // From here on one context, `there`, serves both shifts, which holds only if they share a
      // location.
      if (there.locationId !== elsewhere.locationId)
        throw new GraphQLError("Shifts of different locations can't be traded.");
      const coworkerId = requested.personId;
      // A shift that nobody has offers no coworker to ask, and one's own shift can't be traded
      // for.
      if (!coworkerId || coworkerId === personId)
        throw new GraphQLError("Choose a coworker's shift to trade for.");
      for (const each of [shift, requested]) requireTradable(there, each);
      // Each person is checked against the shift they would get; the last argument names the one
      // they give up in return. The next line does the same the other way round.
      requireCanWork(there, personId, requested, String(shift.parentId));
      requireCanWork(there, String(coworkerId), shift, String(requested.parentId));
      const trade = addTrade(there, {
        type: "SWAP",
        shiftId: String(shift.parentId),
        requestedShiftId: String(requested.parentId),
        ownerId: personId,
        coworkerId: String(coworkerId),
        reason: requestedReason || null,
        isAccepted: false,
      });
      return tradePayload(there, trade);
    },
    cancelShiftTrade({ scheduleShiftTradeId }, context) {
      const { there, trade } = requireTrade(context, scheduleShiftTradeId, "SWAP");
      requireOneOf([trade.ownerId], context);
      // `requireUndecided` also refuses a trade that the coworker hasn't answered, which may well
      // be withdrawn. It is therefore called only for finished trades, to say how they ended.
      if (!isWaiting(trade)) requireUndecided(there, trade);
      changeTrade(there, trade, { status: "CANCELED", cancelerId: context.personId });
      // The trade is reported as deleted but keeps its record, with the status CANCELED.
      return { deletedId: toGlobalId("ScheduleShiftTrade", trade.id) };
    },
    acceptShiftTrade({ id }, context) {
      const { there, trade } = requireTrade(context, id, "SWAP");
      requireOneOf([trade.coworkerId], context);
      // Stricter than `isWaiting`: a trade that is already accepted can't be accepted again.
      if (trade.status !== "PENDING_ACCEPTANCE") throw new GraphQLError(REFUSALS.tradeOver);
      const { shift, requested } = requireTradedShifts(there, trade);
      // The times that the coworker had on screen must equal the current ones, in the same order:
      // offered shift first, then the requested one.
      requireSeen(context.seen.seenTimes, timesOf(shift, requested));
      for (const each of [shift, requested]) requireUpcoming(there, each);
      requireCurrent(there, trade);
      return tradePayload(there, changeTrade(there, trade, { status: "PENDING_APPROVAL", isAccepted: true }));
    },
    /** Also for a coworker who has agreed already and takes that back. */
    rejectShiftTrade({ id }, context) {
      const { there, trade } = requireTrade(context, id, "SWAP");
      requireOneOf([trade.coworkerId], context);
      if (!isWaiting(trade)) requireUndecided(there, trade);
      // Before agreeing, a no is a refusal. Afterwards it counts as a withdrawal and records who
      // withdrew.
      const end = trade.isAccepted
        ? ({ status: "CANCELED", cancelerId: context.personId } as const)
        : ({ status: "REJECTED" } as const);
      return tradePayload(there, changeTrade(there, trade, end));
    },
    /** From now on each has the other's shift. */
    approveShiftTrade({ id, reason }, context) {
      const { there, trade } = requireTrade(context, id, "SWAP");
      // Passing the owner bars a manager from deciding on their own request. The coworker isn't
      // passed, so a manager who is the coworker may decide.
      requireDecider(there, trade.ownerId);
      requireUndecided(there, trade);
      const { shift, requested } = requireTradedShifts(there, trade);
      requireSeen(context.seen.seenTimes, timesOf(shift, requested));
      for (const each of [shift, requested]) requireUpcoming(there, each);
      // Checked again although `tradeShift` did so, since either person may have got other shifts
      // in the meantime.
      requireCanWork(there, String(trade.ownerId), requested, trade.shiftId);
      requireCanWork(there, trade.coworkerId, shift, trade.requestedShiftId);
      requireCurrent(there, trade);
      // Only defined here and run by `writeAt`, so both shifts and the trade's status change
      // within one write. The new holders come from the trade and not from the rows, so the first
      // change can't affect the second.
      const approve = () => {
        const updateTime = nowIn(there);
        changeRow(there, ScheduleShift, shift, { personId: trade.coworkerId, updateTime });
        changeRow(there, ScheduleShift, requested, { personId: trade.ownerId, updateTime });
        return changeTrade(there, trade, decidedBy(there, { isApproved: true, reason }));
      };
      return tradePayload(there, writeAt(context, there, approve));
    },
    denyShiftTrade({ id, reason }, context) {
      const { there, trade } = requireTrade(context, id, "SWAP");
      requireDecider(there, trade.ownerId);
      requireUndecided(there, trade);
      // Does without `requireTradedShifts` and `requireUpcoming`, so that a trade can still be
      // denied after a shift has begun or changed hands.
      const shifts = [trade.shiftId, trade.requestedShiftId].map((family) => publishedShift(there, family));
      requireSeen(context.seen.seenTimes, timesOf(...shifts));
      return tradePayload(there, changeTrade(there, trade, decidedBy(there, { isApproved: false, reason })));
    },
  },
};
