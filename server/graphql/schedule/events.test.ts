/*
 * Queries the combined event list over GraphQL and compares the answers with what the demo
 * schedule holds: which requests a manager finds with a filter, and how little a coworker sees of
 * others. The tests share one server and its database, so the order matters. find asks for the
 * events, and describe shortens each to a text that can be compared in a list. The test of deleted
 * people undoes its change, and the large team is written in the last test, after the exact lists
 * were compared.
 */
import { expect, test } from "vitest";
import { toGlobalId } from "../../../app/core/globalId";
import { signInPerson } from "../../../app/testing/signInPerson.node";
import { answerOf, largeTeam, type TeamShift } from "../../demo/content/largeTeam";
import { writeLargeTeam } from "../../demo/largeTeam";
import { locationIdOf, personIdOf } from "../../demo/location";
import { nodesOf, personGid, startSchedule } from "./testSchedule";

const { now, server, signIn } = await startSchedule();
const maria = await signIn("Maria Alvarez");
const hannah = await signIn("Hannah Lindqvist");
/**
 * Midnight of the current day in local time. setHours returns milliseconds, and the server counts
 * in seconds, hence the two conversions.
 */
const today = new Date(now * 1000).setHours(0, 0, 0, 0) / 1000;

/**
 * Which of the nested fields is filled depends on the type, so each of them may be null. The
 * person of a shift may be null as well, when the shift is open.
 */
interface Event {
  readonly type: string;
  readonly scheduleShift: { person: { firstName: string } | null } | null;
  readonly scheduleAvailability: { person: { firstName: string }; reason: string | null } | null;
  readonly scheduleAvailabilityGroup: { person: { firstName: string } } | null;
  readonly scheduleAvailabilityException: { person: { firstName: string } } | null;
  readonly scheduleShiftTrade: { status: string } | null;
}
const PERSON = "person { firstName }";
/**
 * Sorts by the time of asking, the earliest first, so tests can compare whole lists in order. The
 * filter is put into the query as it stands and must be valid GraphQL.
 */
const find = async (who: typeof maria, filter: string): Promise<readonly Event[]> =>
  nodesOf<Event>(
    (
      await who.read(
        `allScheduleEvents(filter: { ${filter} }, sortOrder: { orderBy: SUBMIT_TIME, orderDirection: "ASC" }) { edges { node { type
          scheduleShift { ${PERSON} } scheduleAvailability { ${PERSON} reason } scheduleShiftTrade { status }
          scheduleAvailabilityGroup { ${PERSON} } scheduleAvailabilityException { ${PERSON} } } } }`,
      )
    ).allScheduleEvents,
  );
/** An event as text, such as "SHIFT Tom". */
const describe = ({ type, ...event }: Event) => {
  // At most one of these is expected to be set. A trade has none of them, so it is described by
  // its status, as in "SHIFT_TRADE_SWAP APPROVED".
  const about =
    event.scheduleShift ??
    event.scheduleAvailability ??
    event.scheduleAvailabilityGroup ??
    event.scheduleAvailabilityException;
  // An open shift has neither a person nor a trade and ends up as "SHIFT open".
  return `${type} ${about?.person?.firstName ?? event.scheduleShiftTrade?.status ?? "open"}`;
};

/**
 * Has to be spelled out, because without a dataType the server looks for shifts and availabilities
 * alone. Trades are left out here; a request for a shift shows up as that shift.
 */
const everything = "dataType: [SHIFT, AVAILABILITY, AVAILABILITY_EXCEPTION, AVAILABILITY_GROUP]";
const waiting = `requestStatus: [PENDING_APPROVAL] startTimestamp: ${today}`;

// Each row holds a title, a filter and the expected texts. An empty personIds list means
// everybody. Aiko's shift is found under her name although somebody else wants it, since a pickup
// is also about the owner. Excluding Tom removes the swap that he asked for but keeps the request
// for Aiko's shift, because exclusion looks at who asks.
test.each([
  [
    "what waits for a manager's word, the oldest first",
    `${everything} personIds: [] excludePersonIds: ["${personGid("Maria Alvarez")}"] ${waiting}`,
    [
      "AVAILABILITY_EXCEPTION Tom",
      "AVAILABILITY_GROUP Priya",
      "AVAILABILITY_GROUP Aiko",
      "TIMEOFF Tom",
      "SHIFT Tom",
      "SHIFT Aiko",
    ],
  ],
  ["of one kind", `${everything} requestType: [SWAP] ${waiting}`, ["SHIFT Tom"]],
  [
    "of some people",
    `${everything} personIds: ["${personGid("Aiko Tanaka")}"] ${waiting}`,
    ["AVAILABILITY_GROUP Aiko", "SHIFT Aiko"],
  ],
  [
    "without those who asked",
    `dataType: [SHIFT] excludePersonIds: ["${personGid("Tom Becker")}"] ${waiting}`,
    ["SHIFT Aiko"],
  ],
  [
    "what was decided",
    `dataType: [SHIFT_TRADE] requestStatus: [DENIED, APPROVED] startTimestamp: ${today - 30 * 86_400}`,
    ["SHIFT_TRADE_SWAP APPROVED", "SHIFT_TRADE_PICKUP DENIED"],
  ],
  [
    "shifts to take over, also when nobody wants them yet, at all locations",
    `includeAllLocations: true requestStatus: [PENDING_ACCEPTANCE, PENDING_APPROVAL] requestType: [PICKUP]
      startTimestamp: ${now}`,
    ["SHIFT open", "SHIFT open", "SHIFT Hannah", "SHIFT Aiko"],
  ],
])("the schedule finds requests: %s", async (_, filter, found) => {
  expect((await find(maria, filter)).map(describe)).toEqual(found);
});

test("nobody has to decide on what people asked who were deleted", async () => {
  const setActive = (active: number) =>
    server.database().query("UPDATE Person SET active = ? WHERE id = ?", active, personIdOf("Aiko Tanaka"));
  // The server reads the inactive people anew for each event query, so the change counts at once.
  setActive(0);
  const found = (await find(maria, `${everything} ${waiting}`)).map(describe);
  // Restored before the expectations, so that a failing one doesn't leave her deleted for the
  // later tests.
  setActive(1);
  expect(found).not.toContain("AVAILABILITY_GROUP Aiko");
  // The shift is still hers, and somebody else wants it.
  expect(found).toContain("SHIFT Aiko");
});

test("coworkers see who is off, but neither why nor what others ask for", async () => {
  const off = await find(hannah, `${everything} requestType: [TIMEOFF, AVAILABILITY]`);
  expect(off.map(describe).filter((text) => !text.startsWith("SHIFT"))).toEqual(["TIMEOFF Aiko"]);
  // An event that wasn't found would give undefined and fail too, so this also proves that the
  // time off itself is visible.
  expect(off.find(({ type }) => type === "TIMEOFF")?.scheduleAvailability?.reason).toBeNull();
  // Trades of others are filtered out without an error, whereas the lists below refuse when they
  // are asked for somebody else.
  expect(await find(hannah, `dataType: [SHIFT_TRADE] requestStatus: [DENIED]`)).toEqual([]);
  for (const list of ["allScheduleAvailabilities", "allScheduleAvailabilityGroups"]) {
    const { errors } = await hannah.ask(
      `{ ${list}(filter: { personId: "${personGid("Tom Becker")}" }) { edges { node { id } } } }`,
    );
    expect(errors?.[0]?.message, list).toBe("UNAUTHORIZED");
  }
});

test("sixty people see the same shifts in their own schedule and in the calendar of each location", async () => {
  writeLargeTeam({ ...server, database: (id) => server.database(id), now: () => now * 1000 });
  const { shifts } = largeTeam(new Date(2026, 2, 2));
  const inDays = [today, today + 7 * 86_400] as const;
  // Leaves out both ends, so a shift that starts exactly at midnight isn't compared.
  const isThen = ({ start }: TeamShift) => start > inDays[0] && start < inDays[1];
  // Somebody with a shift away from their own place, so that their schedule has to be gathered
  // from more than one location.
  const helper = shifts.find(({ member, place }) => member && member.place !== place)?.member;
  const own = shifts.filter((shift) => shift.member === helper && isThen(shift));
  const person = await signInPerson(server.address, helper!.id);
  const { data } = await person.ask(
    `{ allScheduleEvents(filter: { includeAllLocations: true, dataType: [SHIFT], personIds: ["${toGlobalId("Person", helper!.id)}"],
        startTimestamp: ${inDays[0]}, endTimestamp: ${inDays[1]} }) { edges { node { scheduleShift { id startTimestamp } } } } }`,
  );
  // The event filter also finds a shift that began before the window and reaches into it. Those
  // are dropped to match isThen.
  const found = nodesOf<{ scheduleShift: { id: string; startTimestamp: number } }>(data?.allScheduleEvents)
    .map(({ scheduleShift }) => scheduleShift)
    .filter(({ startTimestamp }) => startTimestamp > inDays[0]);
  expect(found.map(({ id }) => id)).toEqual(own.map((shift) => answerOf(shift).id));

  const calendar = await maria.read(
    `allScheduleShifts(filter: { startingAfterTimestamp: ${inDays[0]}, startingBeforeTimestamp: ${inDays[1]} })
      { edges { node { id } } }`,
  );
  const ids = new Set(nodesOf<{ id: string }>(calendar.allScheduleShifts).map(({ id }) => id));
  // The place of a shift is the index of its location in the registry.
  const here = server.registry.locations().findIndex(({ id }) => id === locationIdOf("Harborside Kitchen"));
  const expected = shifts.filter((shift) => shift.place === here && isThen(shift));
  // Without this, the next check would pass on an empty list. The calendar may hold more shifts
  // than these.
  expect(expected.length).toBeGreaterThan(50);
  expect(expected.every((shift) => ids.has(answerOf(shift).id))).toBe(true);
});
