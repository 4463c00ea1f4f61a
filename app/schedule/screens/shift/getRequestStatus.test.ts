/*
 * Checks which actions a viewer gets for a shift in different states. Each case starts from a raw
 * shift and goes through rawToFormattedShift, so the test also covers how the formatted status
 * comes about.
 */
import { expect, test } from "vitest";
import { driveClock } from "../../../testing/clock";
import { shiftAt } from "../../../testing/shifts";
import type { ScheduleShift } from "../../model/records";
import { rawToFormattedShift } from "../../model/shifts";
import { getRequestStatus } from "./getRequestStatus";

// The cases need a time between 8 and 12, when the later shift is still ahead and the running one
// has begun.
driveClock();

const [ana, ben] = [{ id: "ana" }, { id: "ben", firstName: "Ben" }];
/**
 * Ana is the viewer and the one who is asked here, which is why she can review the trade.
 */
const trade = { id: "trade", originalShiftOwner: ben, requestedShiftOwner: ana };
const later = (fields: Partial<ScheduleShift>) => shiftAt(12, 16, fields);
const running = (fields: Partial<ScheduleShift>) => shiftAt(8, 16, fields);
const asked = { id: "pickup", status: "PENDING_APPROVAL", requestedShiftOwner: ana } as const;

// Undefined means no status at all, while an empty list means a status without buttons. The last
// entry is canWorkIt, true if left out.
test.each<[string, ScheduleShift, readonly string[] | undefined, boolean?]>([
  ["nothing is asked for", later({}), undefined],
  ["one's own was dropped", later({ isReleased: true }), ["cancelDrop"]],
  ["one's own was dropped, and has begun", running({ isReleased: true }), []],
  ["nobody has it", later({ person: null }), ["pickUp"]],
  ["nobody has it, and it has begun", running({ person: null }), []],
  ["nobody has it, and the person lacks its role", later({ person: null }), [], false],
  ["the person has asked for it", later({ person: null, pickUpRequests: [asked] }), ["cancelPickup"]],
  ["a coworker wants to trade it", later({ swapRequest: trade }), ["reviewTrade", "cancelTrade"]],
  ["the person has agreed", later({ swapRequest: { ...trade, tradeAccepted: true } }), ["cancelTrade"]],
  ["a trade was refused", later({ lastTradeRequest: trade, lastTradeRequestStatus: "DENIED" }), []],
  [
    "a trade of others was refused",
    later({ lastTradeRequest: { id: "trade" }, lastTradeRequestStatus: "DENIED" }),
    undefined,
  ],
])("where %s, that can be done about it", (_name, shift, actions, canWorkIt = true) => {
  const status = getRequestStatus(rawToFormattedShift(shift, "ana"), "ana", canWorkIt);
  expect(status?.actions).toEqual(actions);
});
