/*
 * Checks what the signed-in person, Ana, is told about pickups and trades, and which shift a press
 * opens. `see` wraps one trade in an event, builds the activity and presses it at once, so a case
 * can compare the texts and the path together. The same trade is looked at from both sides by
 * swapping its owners.
 */
import { expect, test } from "vitest";
import { connectionOf } from "../../../testing/answers";
import { driveClock } from "../../../testing/clock";
import { ana, ben } from "../../../testing/people";
import { shiftAt } from "../../../testing/shifts";
import { buildRecentActivityData } from "./buildRecentActivityData";

driveClock();

const maria = { id: "maria", firstName: "Maria" };
/**
 * Hour 32 is 8:00 on the second day and hour 56 the same time a day later, which gives the
 * Thursday and Friday in the expected descriptions.
 */
const offered = shiftAt(32, 40, { person: ana });
const wanted = shiftAt(56, 64);
const swap = { scheduleShift: offered, requestedShift: wanted };

/** The request as Ana sees it, who is signed in. */
const see = (type: string, trade: object) => {
  const paths: string[] = [];
  const [activity] = buildRecentActivityData(
    connectionOf({ type, scheduleShiftTrade: { id: "1", ...trade } }),
    ana.id,
    (path) => paths.push(decodeURI(path)),
  );
  // An event that was left out gives no activity, so there is nothing to press and the result is
  // undefined.
  activity?.onPress();
  return activity && { ...activity, path: paths[0] };
};

test.each([
  {
    trade: { originalShiftOwner: ben, requestedShiftOwner: ana, status: "APPROVED", approver: {} },
    title: "Pickup request",
    statusText: { long: "Approved by a schedule manager", short: "Approved" },
  },
  {
    trade: { originalShiftOwner: ana, requestedShiftOwner: ben, status: "DENIED", approver: maria },
    title: "Drop request",
    statusText: { long: "Denied by Maria", short: "Denied" },
  },
  {
    trade: { originalShiftOwner: null, requestedShiftOwner: ana, status: "PENDING_ACCEPTANCE" },
    title: "Pickup request",
    statusText: { long: "Waiting on a coworker's decision", short: "Waiting on a coworker" },
  },
])("$title: $statusText.long", ({ trade, title, statusText }) => {
  // The approver without a first name in the first case, and the missing original owner in the
  // last, bring out the general words for a manager and a coworker.
  expect(see("SHIFT_TRADE_PICKUP", { ...trade, scheduleShift: offered })).toMatchObject({
    title: { long: title, short: title },
    statusText,
    isWaitingOnMe: false,
    description: ["Shift: Thu, Mar 12 at 8:00 AM"],
    path: "/shift/family of 32-40",
  });
});

test("who has given a shift away hears only of whoever got it", () => {
  // The shift is already Ben's, so Cai's denial concerns neither Ana nor the shift's new owner and
  // is dropped. Ben's approval is still told.
  const scheduleShift = shiftAt(32, 40, { person: ben });
  const trade = { originalShiftOwner: ana, scheduleShift };
  const cai = { id: "cai", firstName: "Cai" };
  expect(see("SHIFT_TRADE_PICKUP", { ...trade, requestedShiftOwner: cai, status: "DENIED" })).toBeUndefined();
  expect(see("SHIFT_TRADE_PICKUP", { ...trade, requestedShiftOwner: ben, status: "APPROVED" })).toMatchObject(
    { statusText: { short: "Approved" } },
  );
});

/**
 * The shifts stay the same in both trades and just the owners change places, so the asker always
 * offers the shift from hour 32.
 */
const byAna = { ...swap, originalShiftOwner: ana, requestedShiftOwner: ben };
const byBen = { ...swap, originalShiftOwner: ben, requestedShiftOwner: ana };

// Approval turns round which shift opens: Ana, who asked, gets the wanted one and Ben's request
// leads her to the offered one. In all other states each side opens the shift it had before.
test.each([
  { trade: byAna, status: "PENDING_ACCEPTANCE", says: "Waiting on Ben's decision", opens: offered },
  { trade: byBen, status: "PENDING_ACCEPTANCE", says: "Ready for your decision", opens: wanted },
  { trade: byAna, status: "PENDING_APPROVAL", says: "Waiting on manager decision", opens: offered },
  { trade: byAna, status: "APPROVED", says: "Approved by Maria", opens: wanted },
  { trade: byBen, status: "APPROVED", says: "Approved by Maria", opens: offered },
  { trade: byAna, status: "REJECTED", says: "Rejected by Ben", opens: offered },
  { trade: byBen, status: "REJECTED", says: "Rejected by you", opens: wanted },
  { trade: { ...byAna, canceler: ana }, status: "CANCELED", says: "Canceled by you", opens: offered },
  { trade: byBen, status: "CANCELED", says: "Canceled", opens: wanted },
])("a trade that is $status: $says", ({ trade, status, says, opens }) => {
  // A manager is given in all cases but must be named just where the trade is approved. The
  // description does not change with the side or the status.
  expect(see("SHIFT_TRADE_SWAP", { ...trade, status, approver: maria })).toMatchObject({
    statusText: { long: says },
    isWaitingOnMe: says === "Ready for your decision",
    description: ["Thu, Mar 12 at 8:00 AM for", "Fri, Mar 13 at 8:00 AM"],
    path: `/shift/${opens.parentId}`,
  });
});

test("other events are no activity", () => {
  expect(see("TIMEOFF", {})).toBeUndefined();
});
