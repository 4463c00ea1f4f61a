/*
 * Plays through how shifts are given away and picked up, with several people signed in to one
 * server. Tests add a shift, let coworkers ask for it, let managers decide, and then read what
 * became of every request. They share the database, so each puts its shifts on days of its own;
 * otherwise leftovers could overlap and lead to refusals. The last test moves the time far ahead
 * and has to stay behind the others.
 */
import { expect, test } from "vitest";
import { getId } from "../../../app/core/globalId";
import { personIdOf } from "../../demo/location";
import { startSchedule } from "./testSchedule";

const { addShift, announced, at, changeShift, server, signIn, wait } = await startSchedule();
const tom = await signIn("Tom Becker");
const priya = await signIn("Priya Raman");
const lucia = await signIn("Lucía Herrera");
const maria = await signIn("Maria Alvarez");
const daniel = await signIn("Daniel Okafor");

/**
 * Tom is the one who gives shifts away in these tests. His reason "Exam" comes back later as the
 * requestedReason of the pickups.
 */
const release = (id: string) =>
  tom.mutate("releaseShift { scheduleShift { isReleased } }", { id, requestedReason: "Exam" });
/**
 * Returns the id of the request, which decide and the cancel mutation need. The times go beside
 * the input as a separate argument, and just the test about changed times passes them.
 */
const pickUp = async (
  who: typeof tom,
  scheduleShiftParentId: string,
  seenTimes?: readonly number[],
): Promise<string> => {
  const { scheduleShiftTrade } = await who.mutate(
    "pickupShift { scheduleShiftTrade { id } }",
    { scheduleShiftParentId },
    { seenTimes },
  );
  return (scheduleShiftTrade as { id: string }).id;
};
/**
 * The word becomes part of the mutation's name, such as approveShiftPickup. A refusal rejects the
 * promise, which the tests rely on.
 */
const decide = (who: typeof tom, word: "approve" | "deny", id: string) =>
  who.mutate(`${word}ShiftPickup { scheduleShiftTrade { status currentHours projectedHours } }`, { id });
/**
 * Reads as Maria, who makes the schedule, so that nothing is hidden because of missing rights.
 */
const read = async (parentId: string) =>
  (
    await maria.read(
      `scheduleShift(parentId: "${parentId}") {
        isReleased person { firstName } pickUpRequests { status requestedReason requestedShiftOwner { firstName } } }`,
    )
  ).scheduleShift;

test("a shift that was given away goes to the one whom the manager chooses", async () => {
  const shift = addShift("Tom Becker", 0, [8, 16]);
  // Ten hours in the same week: Lucía has 10 hours without Tom's shift and 18 with it.
  addShift("Lucía Herrera", 2, [8, 18]);
  expect(await release(shift)).toEqual({ scheduleShift: { isReleased: true } });
  const first = await pickUp(priya, shift);
  const second = await pickUp(lucia, shift);
  // Asking twice returns the waiting request instead of adding another one.
  expect(await pickUp(lucia, shift)).toBe(second);
  const { scheduleShiftTrade } = await maria.read(
    `scheduleShiftTrade(id: "${second}") { currentHours projectedHours laborCostChange }`,
  );
  // Eight hours move from Tom's wage of 22 to Lucía's 20, which makes -16. No overtime comes into
  // it.
  expect(scheduleShiftTrade).toEqual({
    currentHours: 10,
    projectedHours: 18,
    laborCostChange: 8 * (20 - 22),
  });

  // Drops what the release and the requests have announced, so that the check below sees the
  // approval alone.
  announced.length = 0;
  // Once it is approved, the current hours include the shift, and the projected ones are those without it.
  expect(await decide(maria, "approve", second)).toEqual({
    scheduleShiftTrade: { status: "APPROVED", currentHours: 18, projectedHours: 10 },
  });
  // The lengths of arrays have to match, so this expects a single announcement with a single row.
  expect(announced).toMatchObject([{ table: "ScheduleShift", rows: [expect.anything()] }]);
  // Approving one request settles the other: Priya's is read as DENIED although nobody has decided
  // on it. The shift now belongs to Lucía and no longer counts as given away.
  expect(await read(shift)).toEqual({
    isReleased: false,
    person: { firstName: "Lucía" },
    pickUpRequests: [
      { status: "DENIED", requestedReason: "Exam", requestedShiftOwner: { firstName: "Priya" } },
      { status: "APPROVED", requestedReason: "Exam", requestedShiftOwner: { firstName: "Lucía" } },
    ],
  });
  // Three different outcomes for a second manager: the shift is gone, so Priya can't be approved;
  // Lucía's request was decided, so the refusal names Maria; and denying Priya still goes through.
  await expect(decide(daniel, "approve", first)).rejects.toThrow("This shift is no longer open.");
  await expect(decide(daniel, "deny", second)).rejects.toThrow("Maria has already approved");
  expect(await decide(daniel, "deny", first)).toMatchObject({ scheduleShiftTrade: { status: "DENIED" } });
});

test("who takes a shift back takes it from those who wanted it", async () => {
  const shift = addShift("Tom Becker", 7, [8, 16]);
  await release(shift);
  const request = await pickUp(priya, shift);
  // Priya has asked for the shift but doesn't own it, so she can't take it back.
  await expect(priya.mutate("unreleaseShift { clientMutationId }", { id: shift })).rejects.toThrow(
    "not yours",
  );
  expect(await tom.mutate("unreleaseShift { scheduleShift { isReleased } }", { id: shift })).toEqual({
    scheduleShift: { isReleased: false },
  });
  // Taking the shift back cancels the waiting request, which can't be approved afterwards.
  expect(await read(shift)).toMatchObject({ pickUpRequests: [{ status: "CANCELED" }] });
  await expect(decide(maria, "approve", request)).rejects.toThrow("was withdrawn");
  await expect(pickUp(priya, shift)).rejects.toThrow("no longer open");
});

test("a shift that somebody else gets in the schedule isn't given away any more", async () => {
  const shift = addShift("Tom Becker", 11, [8, 16]);
  await release(shift);
  const request = await pickUp(priya, shift);
  // The release is still stored, but under Tom's id. readRelease compares that with the present
  // owner, Lucía, and ignores it.
  changeShift(shift, { name: "Lucía Herrera" });
  expect(await read(shift)).toMatchObject({ isReleased: false, pickUpRequests: [{ status: "CANCELED" }] });
  await expect(decide(maria, "approve", request)).rejects.toThrow("no longer open");
  await expect(pickUp(priya, shift)).rejects.toThrow("no longer open");
});

test("a shift that was given away before releases named its owner can still be had", async () => {
  const shift = addShift("Tom Becker", 12, [8, 16]);
  await release(shift);
  // Makes the stored release look like one without an owner. readRelease then takes the present
  // owner instead, so the release counts.
  server
    .database()
    .query("UPDATE ServerRecord SET body = json_remove(body, '$.personId') WHERE id = ?", getId(shift) ?? "");
  const request = await pickUp(priya, shift);
  expect(await decide(maria, "approve", request)).toMatchObject({
    scheduleShiftTrade: { status: "APPROVED" },
  });
});

test("an open shift can be had by whoever has its role and is free", async () => {
  const shift = addShift(null, 8, [8, 16]);
  // Tom works until 9 and the open shift begins at 8, so one hour of overlap is enough for a
  // refusal.
  addShift("Tom Becker", 8, [6, 9]);
  await expect(pickUp(tom, shift)).rejects.toThrow("You already work");
  await expect(pickUp(await signIn("Hannah Lindqvist"), shift)).rejects.toThrow("don't have the role");
  const request = await pickUp(priya, shift);
  // A request can be withdrawn by the one who made it, not by another coworker.
  await expect(
    tom.mutate("cancelShiftPickup { deletedId }", { scheduleShiftTradeId: request }),
  ).rejects.toThrow("not yours");
  expect(await priya.mutate("cancelShiftPickup { deletedId }", { scheduleShiftTradeId: request })).toEqual({
    deletedId: request,
  });
  // Lucía is free when she asks. The shift added afterwards overlaps from 15 to 16, which shows
  // that approving checks her schedule again.
  const late = await pickUp(lucia, shift);
  addShift("Lucía Herrera", 8, [15, 20]);
  await expect(decide(maria, "approve", late)).rejects.toThrow("Lucía already works");
});

test("a manager leaves the decision on their own pickup to another one", async () => {
  // Needs Maria's own role, so that she can ask for the shift at all.
  const shift = addShift(null, 9, [8, 16], { role: "General manager" });
  const request = await pickUp(maria, shift);
  // Denying is refused as well as approving, since either would be a decision on her own request.
  for (const word of ["approve", "deny"] as const)
    await expect(decide(maria, word, request)).rejects.toThrow("Another manager decides");
  expect(await decide(daniel, "approve", request)).toMatchObject({
    scheduleShiftTrade: { status: "APPROVED" },
  });
});

test("why a manager has denied a pickup is told to nobody without a login", async () => {
  const shift = addShift(null, 13, [8, 16]);
  const id = await pickUp(priya, shift);
  await maria.mutate("denyShiftPickup { clientMutationId }", { id, reason: "Too many hours" });
  // Both ask the same query. The start of 0 keeps the time from hiding the trade, so an empty list
  // can be put down to the missing login.
  const asked = `{ scheduleShift(parentId: "${shift}") { pickUpRequests { approverReason } }
    allScheduleEvents(filter: { dataType: [SHIFT_TRADE], startTimestamp: 0 }) { edges { node { type } } } }`;
  expect(await priya.ask(asked)).toMatchObject({
    data: { scheduleShift: { pickUpRequests: [{ approverReason: "Too many hours" }] } },
  });
  // Without a login the request is still listed, but its reason is null, and the events are empty
  // rather than an error.
  expect(await priya.askForNobody(asked)).toEqual({
    data: { scheduleShift: { pickUpRequests: [{ approverReason: null }] }, allScheduleEvents: { edges: [] } },
  });
});

test("nobody gets a shift at other times than they have asked for, and they can ask again", async () => {
  const shift = addShift(null, 15, [6, 14]);
  // These are the start and end that Priya saw. They match the shift as it was added, from 6 to
  // 14.
  const request = await pickUp(priya, shift, [at(15, 6), at(15, 14)]);
  changeShift(shift, { hours: 12 });
  // Lucía's screen still shows the old times, so she is refused even before a request exists.
  await expect(pickUp(lucia, shift, [at(15, 6), at(15, 14)])).rejects.toThrow("The times have changed");
  await expect(decide(maria, "approve", request)).rejects.toThrow("has changed since");
  expect(await read(shift)).toMatchObject({ pickUpRequests: [{ status: "CANCELED" }] });

  // Whoever has read that relies on it.
  changeShift(shift, { hours: -12 });
  // The old times are back, yet the request stays canceled. Priya has to ask again, which adds a
  // second request beside the first.
  await expect(decide(maria, "approve", request)).rejects.toThrow("has changed since");
  const again = await pickUp(priya, shift);
  expect(await read(shift)).toMatchObject({
    pickUpRequests: [{ status: "CANCELED" }, { status: "PENDING_APPROVAL" }],
  });
  // Requests from before times were kept still count.
  server
    .database()
    .query("UPDATE ServerRecord SET body = json_remove(body, '$.times') WHERE id = ?", getId(again) ?? "");
  // The request no longer holds any times to compare, so this change doesn't stop the approval.
  changeShift(shift, { hours: 1 });
  expect(await decide(maria, "approve", again)).toMatchObject({ scheduleShiftTrade: { status: "APPROVED" } });
});

test("who was deleted is not among those who want a shift, and doesn't get it", async () => {
  const shift = addShift(null, 10, [8, 16]);
  const request = await pickUp(priya, shift);
  const setActive = (active: number) =>
    server.database().query("UPDATE Person SET active = ? WHERE id = ?", active, personIdOf("Priya Raman"));
  setActive(0);
  // The request is read as CANCELED while she is inactive, and approving it gives a refusal with
  // her name.
  expect(await read(shift)).toMatchObject({ pickUpRequests: [{ status: "CANCELED" }] });
  await expect(decide(maria, "approve", request)).rejects.toThrow("Priya no longer works here.");
  // The database is shared, so she is made active again.
  setActive(1);
});

test("once the shift has begun, nothing is asked for, and what was asked for can only be denied", async () => {
  const shift = addShift("Tom Becker", 14, [8, 16]);
  const open = addShift(null, 14, [8, 16]);
  const request = await pickUp(lucia, open);
  // Sixty days in seconds, far beyond day 14, so both shifts have begun.
  wait(60 * 24 * 3600);
  // Signed in anew after the jump in time.
  const [late, manager] = [await signIn("Tom Becker"), await signIn("Maria Alvarez")];
  await expect(
    late.mutate("releaseShift { clientMutationId }", { id: shift, requestedReason: "" }),
  ).rejects.toThrow("already begun");
  // Tom has a shift at the same hours, so this also shows that the start is checked before an
  // overlap.
  await expect(pickUp(late, open)).rejects.toThrow("already begun");
  await expect(decide(manager, "approve", request)).rejects.toThrow("already begun");
  // Denying stays possible after the start, so an old request can still be settled.
  expect(await decide(manager, "deny", request)).toMatchObject({ scheduleShiftTrade: { status: "DENIED" } });
});
