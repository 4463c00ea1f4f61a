/*
 * Exercises the rules on people who want to take over a shift: which requests belong together,
 * which a manager can still decide, who gets a badge and which request settled the matter. The
 * requests are plain objects with just the fields that the rules read.
 */
import { expect, test } from "vitest";
import {
  determineWhoToAssignBadge,
  findOutcome,
  getCorrectBadgeForCard,
  getNewPendingRequestList,
  groupPickupRequestsByStatus,
} from "./pickupRequests";

/**
 * The owner is whoever gave the shift away, Ana unless stated otherwise, and null stands for an
 * open shift.
 */
const request = (id: string, status: string, owner: string | null = "ana") => ({
  id,
  status,
  originalShiftOwner: owner === null ? null : { id: owner },
  requestedShiftOwner: { id: `taker of ${id}` },
});
const idsOf = (requests: readonly { readonly id: string }[]) => requests.map(({ id }) => id);

const all = [
  request("old", "APPROVED", "ben"),
  request("waits", "PENDING_APPROVAL"),
  request("withdrawn", "CANCELED"),
  request("denied", "DENIED"),
  request("waits too", "PENDING_APPROVAL"),
  request("open", "PENDING_APPROVAL", null),
];

// Each row expects pending, approved and denied ids in that order. "withdrawn" is Ana's but
// canceled, so it is in no group. Choosing "old" makes Ben's release count even though Ana is
// passed as the owner. Without an owner, undefined matches the missing owner of "open".
test.each([
  ["of whoever has the shift", "ana", null, [["waits", "waits too"], [], ["denied"]]],
  ["of the release that a request belongs to", "ana", "old", [[], ["old"], []]],
  ["of a shift that nobody has", undefined, null, [["open"], [], []]],
  ["of nobody else", "cleo", null, [[], [], []]],
] as const)("requests %s are grouped", (_, personId, scheduleShiftTradeId, expected) => {
  const groups = groupPickupRequestsByStatus({ pickupRequests: all, personId, scheduleShiftTradeId });
  const { pendingPickupRequests, approvedPickupRequests, deniedPickupRequests, selectedRequest } = groups;
  expect([pendingPickupRequests, approvedPickupRequests, deniedPickupRequests].map(idsOf)).toEqual(expected);
  expect(selectedRequest?.id ?? null).toBe(scheduleShiftTradeId);
});

test("a manager is done once only their own request is left", () => {
  const pending = [request("one", "PENDING_APPROVAL"), request("own", "PENDING_APPROVAL")];
  // "own" is dropped because its taker is the manager; below, "one" is dropped too, as it was
  // denied just now.
  expect(idsOf(getNewPendingRequestList(pending, [], "taker of own"))).toEqual(["one"]);
  expect(getNewPendingRequestList(pending, [{ id: "one" }], "taker of own")).toEqual([]);
});

test("badges go to the first and the cheapest, and of equals to the one that is named first", () => {
  const asked = (id: string, createTimestamp: number | null, laborCostChange: number) => ({
    id,
    createTimestamp,
    laborCostChange,
  });
  // "unknown" would be the cheapest at 1 but lacks a time, so it is left out of both comparisons.
  // "a" and "b" tie at 5, and the stable sort leaves "a" in front, while 20 makes "b" the
  // earliest.
  const requests = [asked("a", 30, 5), asked("b", 20, 5), asked("unknown", null, 1)];
  const badges = determineWhoToAssignBadge(requests);
  expect(requests.map(({ id }) => getCorrectBadgeForCard(id, badges))).toEqual([
    ["LOWEST_COST"],
    ["FIRST_PERSON"],
    [],
  ]);
  const alone = determineWhoToAssignBadge([asked("a", 30, 5)]);
  expect(getCorrectBadgeForCard("a", alone)).toEqual(["FIRST_PERSON", "LOWEST_COST"]);
  expect(getCorrectBadgeForCard("a", determineWhoToAssignBadge([]))).toEqual([]);
});

test("who got a shift counts more than who asked last and was denied with it", () => {
  const asked = (id: string, status: string, createTimestamp: number) => ({
    ...request(id, status),
    createTimestamp,
  });
  const denied = [asked("first", "DENIED", 10), asked("last", "DENIED", 30)];
  // Without an approval the latest time wins, 30 over 10. Below, an approval at 20 beats it.
  expect(findOutcome(denied)?.id).toBe("last");
  expect(findOutcome([...denied, asked("taker", "APPROVED", 20)])?.id).toBe("taker");
});
