/*
 * Lets a person give a shift away, coworkers ask for it, and whoever may decide hand it to one of
 * them. The state is split over a ShiftRelease record, which says whether the shift is on offer,
 * and PICKUP trades, which are the requests for it. Releasing and asking leave the holder of the
 * shift as it is: that changes on approval alone, which also closes the release and denies the
 * rival requests. The shift or trade is looked up first, and the checks and writes then run in
 * `there`, the context of the location where it was found.
 */
import { GraphQLError } from "graphql";
import { toGlobalId } from "../../../app/core/globalId";
import { REFUSALS, SHIFT_NOT_OWN } from "../../../app/core/refusals";
import { ScheduleShift } from "../../../app/database/entities";
import { writeRecord } from "../../data/records";
import type { ShiftRelease, ShiftTrade } from "../../data/scheduling";
import { changeRow } from "../changes";
import { type Answers, type LocatedRow, nowIn, type ServerContext } from "../context";
import { requirePerson } from "../rights";
import { requireCanWork } from "./canWork";
import { decidedBy, requireDecider, requireSeen, requireUndecided } from "./decisions";
import {
  isReleased,
  publishedShift,
  readRelease,
  requireShift,
  requireUpcoming,
  timesOf,
} from "./findShifts";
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
 * The parent id of the shift serves as the id of the record, so opening and closing a release
 * address the same record. A shift that nobody holds is stored with a null person, not with the
 * text "null".
 */
function writeRelease(there: ServerContext, shift: LocatedRow, isOpen: boolean, reason: string | null): void {
  writeRecord<ShiftRelease>(there.database(), "ShiftRelease", {
    id: String(shift.parentId),
    personId: shift.personId === null ? null : String(shift.personId),
    isOpen,
    reason,
    time: nowIn(there),
  });
}

/**
 * Requests that are decided or withdrawn are left out, so the loops over this list cannot
 * overwrite an earlier decision.
 */
const pickupsOf = (there: ServerContext, shift: LocatedRow): readonly ShiftTrade[] =>
  tradesOf(there, shift.parentId).filter((trade) => trade.type === "PICKUP" && isWaiting(trade));

/**
 * Ownership is checked before time: whoever names a past shift of somebody else hears that it is
 * not theirs, not that it is over.
 */
export function requireOwnShift(context: ServerContext, globalId: string) {
  const found = requireShift(context, globalId);
  if (found.shift.personId !== requirePerson(context)) throw new GraphQLError(SHIFT_NOT_OWN);
  requireUpcoming(found.there, found.shift);
  return found;
}

/**
 * The right to decide is checked at the location of the trade, and for the coworker who wants the
 * shift, not for the one who gives it away.
 */
function requirePickupToDecide(context: ServerContext, globalId: string) {
  const found = requireTrade(context, globalId, "PICKUP");
  requireDecider(found.there, found.trade.coworkerId);
  return found;
}

/** Shifts that are given away, and taken over by somebody else. */
export const pickupAnswers: Answers = {
  Mutation: {
    releaseShift({ id, requestedReason }, context) {
      const { there, shift } = requireOwnShift(context, id);
      // A swap that still waits would otherwise compete with the pickups for the same shift.
      if (tradesOf(there, shift.parentId).some((trade) => trade.type === "SWAP" && isWaiting(trade)))
        throw new GraphQLError(REFUSALS.shiftInTrade);
      // An empty reason is stored as null.
      writeRelease(there, shift, true, requestedReason || null);
      return { scheduleShift: shift };
    },
    /** Withdraws the requests of those who wanted the shift, too. */
    unreleaseShift({ id }, context) {
      const { there, shift } = requireOwnShift(context, id);
      // Away from the asking location, writeAt puts the closed release and the canceled requests
      // in one transaction, so neither is stored without the other.
      writeAt(context, there, () => {
        writeRelease(there, shift, false, null);
        for (const trade of pickupsOf(there, shift))
          changeTrade(there, trade, { status: "CANCELED", cancelerId: there.personId });
      });
      return { scheduleShift: shift };
    },
    pickupShift({ scheduleShiftParentId }, context) {
      const personId = requirePerson(context);
      const { there, shift } = requireShift(context, scheduleShiftParentId);
      const release = readRelease(there, shift);
      // A shift that nobody holds needs no release. One that is held must be on offer, so a
      // missing release counts as closed.
      if (shift.personId !== null && !release?.isOpen) throw new GraphQLError(REFUSALS.shiftTaken);
      if (shift.personId === personId) throw new GraphQLError("This shift is yours.");
      requireUpcoming(there, shift);
      // Asking twice gives back the request that waits already, before the check whether the
      // person can work, and adds no second trade.
      const known = pickupsOf(there, shift).find(({ coworkerId }) => coworkerId === personId);
      if (known) return tradePayload(there, known);
      requireCanWork(there, personId, shift);
      // The holder at this moment is kept as ownerId. Approval compares it with the holder at that
      // time, to notice that the shift has changed hands since.
      const trade = addTrade(there, {
        type: "PICKUP",
        shiftId: String(shift.parentId),
        requestedShiftId: null,
        ownerId: shift.personId === null ? null : String(shift.personId),
        coworkerId: personId,
        reason: release?.reason ?? null,
        isAccepted: true,
      });
      return tradePayload(there, trade);
    },
    cancelShiftPickup({ scheduleShiftTradeId }, context) {
      const { there, trade } = requireTrade(context, scheduleShiftTradeId, "PICKUP");
      requireOneOf([trade.coworkerId], context);
      // Only a request without a decision can be withdrawn. The record stays, as CANCELED,
      // although the answer calls its id deleted.
      requireUndecided(there, trade);
      changeTrade(there, trade, { status: "CANCELED", cancelerId: context.personId });
      return { deletedId: toGlobalId("ScheduleShiftTrade", trade.id) };
    },
    /** Gives the shift to the coworker, and denies the requests of all others who wanted it. */
    approveShiftPickup({ id, reason }, context) {
      const { there, trade } = requirePickupToDecide(context, id);
      const shift = publishedShift(there, trade.shiftId);
      // With ownerId null and a shift still unheld, this is true without a release. With ownerId
      // "5", the shift must still belong to "5" and be released; if "7" holds it now, or it is no
      // longer published, this is false.
      const isOpen = shift?.personId === trade.ownerId && (!trade.ownerId || isReleased(there, shift));
      // Once somebody has the shift, all others are denied. That is no answer for whoever chooses one of them.
      if (isOpen || trade.status !== "DENIED") requireUndecided(there, trade);
      if (!shift || !isOpen) throw new GraphQLError(REFUSALS.shiftTaken);
      requireSeen(context.seen.seenTimes, timesOf(shift));
      requireUpcoming(there, shift);
      // Checked when the request was made, too, but the coworker's other shifts may have changed
      // in the meantime.
      requireCanWork(there, trade.coworkerId, shift);
      requireCurrent(there, trade);
      const approve = () => {
        // The chosen request is skipped here and decided last, since its changed record is the
        // result that goes back through writeAt.
        for (const other of pickupsOf(there, shift))
          if (other.id !== trade.id) changeTrade(there, other, decidedBy(there, { isApproved: false }));
        changeRow(there, ScheduleShift, shift, { personId: trade.coworkerId, updateTime: nowIn(there) });
        // Left open, the release would let pickupShift accept requests for a shift that has just
        // found its new holder.
        writeRelease(there, shift, false, null);
        return changeTrade(there, trade, decidedBy(there, { isApproved: true, reason }));
      };
      return tradePayload(there, writeAt(context, there, approve));
    },
    /**
     * Screens deny several requests at once, and after a failure name them all again: one that is denied already is no
     * error.
     */
    denyShiftPickup({ id, reason }, context) {
      const { there, trade } = requirePickupToDecide(context, id);
      if (trade.status === "DENIED") return tradePayload(there, trade);
      // Comes after the early return for DENIED, so a repeated denial never gets this far. Whether
      // the shift is still to come, or the coworker can work, matters only for approval.
      requireUndecided(there, trade);
      requireSeen(context.seen.seenTimes, timesOf(publishedShift(there, trade.shiftId)));
      return tradePayload(there, changeTrade(there, trade, decidedBy(there, { isApproved: false, reason })));
    },
  },
};
