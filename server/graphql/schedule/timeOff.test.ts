/*
 * Runs requests for time off through a local server and checks what employees and managers get
 * back for asking, changing, withdrawing and deciding. The tests share one server, its database
 * and its clock, so what one test writes is still there for the next. They keep out of each
 * other's way by taking different days, such as 0, 2, 8, 50, 60 and 80. An optional last argument
 * of `mutate` tells the server what the device claims to have on its screen, and several tests
 * pass old values there to provoke a refusal.
 */
import { expect, test } from "vitest";
import { getId } from "../../../app/core/globalId";
import type { Seen } from "../../../app/graphql/client/seen";
import { personIdOf } from "../../demo/location";
import { locationGid, nodesOf, personGid, startSchedule } from "./testSchedule";

/**
 * `now` is read once and stays at the starting time, while `wait` moves the server's clock for
 * this test and the later ones.
 */
const { at, now, server, signIn, wait } = await startSchedule();
const marcus = await signIn("Marcus Bell");
const priya = await signIn("Priya Raman");
const maria = await signIn("Maria Alvarez");
const daniel = await signIn("Daniel Okafor");

const [HARBORSIDE, MILL, LIGHTHOUSE] = ["Harborside Kitchen", "Old Mill Kitchen", "Lighthouse Kitchen"].map(
  locationGid,
) as [string, string, string];
const DAY = 24 * 3600;

/**
 * The day counts from the Monday five weeks ahead and may lie outside that week: `off(8)` is the
 * Tuesday after it, and `off(-50)` began 18 days ago, as 32 - 50 = -18. The end is the last second
 * of the day, so time off on the following day doesn't overlap it.
 */
const off = (weekday: number) => ({
  type: "TIMEOFF",
  allDay: true,
  startTimestamp: at(weekday, 0),
  endTimestamp: at(weekday + 1, 0) - 1,
  reason: "Travel",
});
const FIELDS = "scheduleAvailability { id status reason locations { name } }";
const idOf = (payload: Readonly<Record<string, unknown>>) =>
  (payload.scheduleAvailability as { id: string }).id;
/**
 * Without `seen` the request doesn't say what its sender had on the screen.
 */
const decide = (who: typeof maria, word: string, input: object, seen?: Seen) => {
  const name = word === "approve" ? "approveAvailabilityRequest" : "denyScheduleAvailabilityRequest";
  return who.mutate(
    `${name} { scheduleAvailability { status approvedTimestamp approverReason } }`,
    input,
    seen,
  );
};

test("time off counts where it was asked for, and is withdrawn there", async () => {
  const { scheduleAvailability, ...rest } = await marcus.mutate(`createScheduleAvailability { ${FIELDS} }`, {
    ...off(0),
    locationIds: [HARBORSIDE, MILL],
  });
  expect(rest).toEqual({});
  expect(scheduleAvailability).toMatchObject({
    status: "PENDING_APPROVAL",
    locations: [{ name: "Harborside Kitchen" }, { name: "Old Mill Kitchen" }],
  });
  const { id } = scheduleAvailability as { id: string };
  // `input` is spread after `id`, so each call decides for itself which locations to give up.
  const cancel = (input: object) =>
    marcus.mutate("cancelScheduleAvailabilityRequest { deletedId }", { id, ...input });
  // The request still counts at the mill, so no id is reported as deleted.
  expect(await cancel({ allLocations: false, locationIds: [HARBORSIDE] })).toEqual({ deletedId: null });
  expect(await marcus.read(`scheduleAvailability(id: "${id}") { locations { name } }`)).toEqual({
    scheduleAvailability: { locations: [{ name: "Old Mill Kitchen" }] },
  });
  // Harborside has an inactive row with this id from the withdrawal above. It has to be taken up
  // again, since a second row with the same id must not appear there.
  expect(
    await marcus.mutate(`updateScheduleAvailability { ${FIELDS} }`, { id, allLocations: true }),
  ).toMatchObject({
    scheduleAvailability: { locations: [{ name: "Harborside Kitchen" }, { name: "Old Mill Kitchen" }] },
  });
  expect(await cancel({ allLocations: true })).toEqual({ deletedId: id });
  // After the last location is gone no active row is found, and a second withdrawal fails instead
  // of passing quietly.
  await expect(cancel({ allLocations: true })).rejects.toThrow("was withdrawn");
});

/**
 * Gives the map of codes and locations that a refusal carries behind " errorMap:". A request that
 * succeeds leaves an empty message, which has no such part, so the result is null.
 */
const refusalOf = async (request: Promise<unknown>) => {
  const message = await request.then(
    () => "",
    (error: unknown) => (error as Error).message,
  );
  return JSON.parse(message.split(" errorMap:")[1] ?? "null") as unknown;
};

test("a refusal says which locations don't grant it, and why", async () => {
  // The mill has days without time off, and at the lighthouse Marcus has no work.
  const blocked = { startTimestamp: now + 20 * DAY, endTimestamp: now + 21 * DAY };
  // `input` comes last, so its times replace those of `off(0)` where a case needs other days.
  const ask = (input: object) =>
    marcus.mutate("createScheduleAvailability { clientMutationId }", { ...off(0), ...input });
  // The map holds the plain ids of locations, not the global ones that the input uses.
  const [mill, lighthouse] = [MILL, LIGHTHOUSE].map((id) => getId(id));
  // Harborside would grant these days and is missing from the map. The request is still refused as
  // a whole, and nothing is saved at any of the three.
  expect(await refusalOf(ask({ ...blocked, locationIds: [HARBORSIDE, MILL, LIGHTHOUSE] }))).toEqual({
    ERROR_TIMEOFF_BLOCKED_DATE: [mill],
    ERROR_MULTI_LOCATION_NO_ROLE: [lighthouse],
  });
  // An end 8e12 seconds after 1970 makes a span of some 250,000 years. The daily limit has to be
  // checked without walking through its days one by one.
  const longAfter = { ...blocked, endTimestamp: 8e12 };
  expect(await refusalOf(ask({ ...longAfter, locationIds: [HARBORSIDE, MILL] }))).toEqual({
    ERROR_TIMEOFF_BLOCKED_DATE: [mill],
  });
  // Tomorrow at 9:30 is refused, so the notice needed here is at least two days, counted from
  // midnight today.
  expect(await refusalOf(ask({ startTimestamp: now + DAY, endTimestamp: now + 2 * DAY }))).toEqual({
    ERROR_INSUFFICIENT_ADVANCE_NOTICE: [getId(HARBORSIDE)],
  });
  // Maria enters these as approved, and they count towards the limit on day 2 that Marcus then
  // runs into.
  for (const name of ["Priya Raman", "Tom Becker"])
    await maria.mutate("createScheduleAvailability { clientMutationId }", {
      ...off(2),
      personId: personGid(name),
      isApproved: true,
    });
  expect(await refusalOf(ask(off(2)))).toEqual({ ERROR_DAILY_TIMEOFF_LIMIT_EXCEEDED: [getId(HARBORSIDE)] });
  // The blocked days belong to the mill, so asking Harborside alone succeeds, as the refusal above
  // suggested.
  expect(await refusalOf(ask({ ...blocked, locationIds: [HARBORSIDE] }))).toBeNull();
});

test("a manager acts for others only where they make the schedule", async () => {
  // Takes Daniel's groups at the mill away in that location's own database. This isn't undone, so
  // he has no rights there in the later tests either.
  server
    .database(getId(MILL) ?? "")
    .query("UPDATE Person_Has_Group SET active = 0 WHERE personId = ?", personIdOf("Daniel Okafor"));
  const enter = (input: object) =>
    daniel.mutate("createScheduleAvailability { scheduleAvailability { status locations { name } } }", {
      ...off(50),
      personId: personGid("Priya Raman"),
      isApproved: true,
      ...input,
    });
  // One location without the right refuses the whole entry, and Harborside gets no row either.
  await expect(enter({ locationIds: [HARBORSIDE, MILL] })).rejects.toThrow("UNAUTHORIZED");
  // A global id of another type must not pass as a location.
  await expect(enter({ locationIds: [personGid("Priya Raman")] })).rejects.toThrow("no such location");
  // Asking for all locations isn't refused like naming the mill, but narrows the entry to where
  // Daniel may act.
  expect(await enter({ allLocations: true })).toEqual({
    scheduleAvailability: { status: "APPROVED", locations: [{ name: "Harborside Kitchen" }] },
  });

  const atMill = { ...off(51), locationIds: [MILL] };
  const id = idOf(await marcus.mutate(`createScheduleAvailability { ${FIELDS} }`, atMill));
  // The request has a row at the mill alone, so Daniel's rights are looked up there, and those he
  // has at Harborside don't help him.
  for (const [name, input] of [
    ["updateScheduleAvailability", { isApproved: true }],
    ["cancelScheduleAvailabilityRequest", { allLocations: true }],
  ] as const)
    await expect(daniel.mutate(`${name} { clientMutationId }`, { id, ...input })).rejects.toThrow(
      "UNAUTHORIZED",
    );
  // Nor is he free of the rules there.
  expect(await refusalOf(daniel.mutate("createScheduleAvailability { clientMutationId }", atMill))).toEqual({
    ERROR_MULTI_LOCATION_NO_ROLE: [getId(MILL)],
  });
});

test("the first word holds, until somebody who knows it says another", async () => {
  const id = idOf(await priya.mutate(`createScheduleAvailability { ${FIELDS} }`, off(8)));
  // Both are sent without waiting for each other. Maria's is sent first and holds, and Daniel's
  // must fail with her name instead of overwriting her decision.
  const answers = await Promise.allSettled([
    decide(maria, "deny", { id, reason: "Festival" }),
    decide(daniel, "approve", { id }),
  ]);
  expect(answers).toMatchObject([
    {
      status: "fulfilled",
      value: {
        scheduleAvailability: { status: "DENIED", approvedTimestamp: now, approverReason: "Festival" },
      },
    },
    { status: "rejected", reason: { message: "Maria has already denied this request." } },
  ]);
  // Gives Daniel's decision another time than Maria's. Without this both would be stamped `now`,
  // and `known` would still match after his approval, so Maria's second denial would go through.
  wait(60);
  const known = { approvedTimestamp: now };
  expect(await decide(daniel, "approve", { id }, known)).toMatchObject({
    scheduleAvailability: { status: "APPROVED" },
  });
  // Maria still refers to the decision made at `now`, but the stored one is from `now + 60`.
  await expect(decide(maria, "deny", { id }, known)).rejects.toThrow("Daniel has already approved");

  const correct = (input: object, seen?: Seen) =>
    priya.mutate(`updateScheduleAvailability { ${FIELDS} }`, { id, ...input }, seen);
  // The reason is no part of what was decided on, so the approval stays.
  expect(await correct({ reason: "A trip" })).toMatchObject({ scheduleAvailability: { status: "APPROVED" } });
  // Null says that the screen showed no decision yet, so Priya has to learn of the approval before
  // a new end undoes it.
  await expect(correct({ endTimestamp: at(10, 0) }, { approvedTimestamp: null })).rejects.toThrow(
    "Daniel has already approved",
  );
  // Here the device doesn't tell which decision it shows. The change passes, and the new end puts
  // the request back to pending.
  expect(await correct({ endTimestamp: at(10, 0) })).toMatchObject({
    scheduleAvailability: { status: "PENDING_APPROVAL", reason: "A trip" },
  });
});

test("nobody decides on days that they have not seen, or puts old ones back", async () => {
  const id = idOf(await priya.mutate(`createScheduleAvailability { ${FIELDS} }`, off(60)));
  // The times before the change below, which moves the end by ten days.
  const seenTimes = [at(60, 0), at(61, 0) - 1];
  await priya.mutate("updateScheduleAvailability { clientMutationId }", { id, endTimestamp: at(71, 0) - 1 });
  for (const word of ["approve", "deny"])
    await expect(decide(maria, word, { id }, { seenTimes })).rejects.toThrow(
      "has changed since you opened it",
    );
  const change = (who: typeof priya, input: object) =>
    who.mutate("updateScheduleAvailability { clientMutationId }", { id, ...input }, { seenTimes });
  // A second sign-in of the same person doesn't count as the author of the last change, so its old
  // times are refused.
  const otherDevice = await signIn("Priya Raman");
  await expect(change(otherDevice, { endTimestamp: at(61, 0) - 1 })).rejects.toThrow(
    "has changed since you opened it",
  );
  await expect(
    otherDevice.mutate("cancelScheduleAvailabilityRequest { deletedId }", { id }, { seenTimes }),
  ).rejects.toThrow("has changed since you opened it");
  // Her first device may not know yet what has become of its own change.
  await change(priya, { reason: "A trip" });
  // With the current start and end the approval goes through.
  expect(await decide(maria, "approve", { id }, { seenTimes: [at(60, 0), at(71, 0) - 1] })).toMatchObject({
    scheduleAvailability: { status: "APPROVED" },
  });
});

test("nobody decides for a location that they have not seen", async () => {
  const id = idOf(
    await marcus.mutate(`createScheduleAvailability { ${FIELDS} }`, {
      ...off(80),
      locationIds: [HARBORSIDE],
    }),
  );
  await marcus.mutate("updateScheduleAvailability { clientMutationId }", {
    id,
    locationIds: [HARBORSIDE, MILL],
  });
  for (const word of ["approve", "deny"])
    await expect(decide(maria, word, { id }, { seenLocationIds: [HARBORSIDE] })).rejects.toThrow(
      "has changed since you opened it",
    );
  // Reversed on purpose: the order in which a device lists the locations must not matter.
  const seenLocationIds = [MILL, HARBORSIDE];
  expect(await decide(maria, "approve", { id }, { seenLocationIds })).toMatchObject({
    scheduleAvailability: { status: "APPROVED" },
  });
  // The withdrawal at the mill makes this device the last author, so Marcus's first one is now
  // held to what it has seen, which still includes the mill.
  const otherDevice = await signIn("Marcus Bell");
  await otherDevice.mutate("cancelScheduleAvailabilityRequest { deletedId }", { id, locationIds: [MILL] });
  await expect(
    marcus.mutate("updateScheduleAvailability { clientMutationId }", { id }, { seenLocationIds }),
  ).rejects.toThrow("has changed since you opened it");
});

test("the next time off comes first, and what is over last", async () => {
  const enter = (weekday: number) =>
    maria.mutate("createScheduleAvailability { clientMutationId }", off(weekday));
  // Entered out of order, with two days that are already over. No earlier test enters time off for
  // Maria, so the list holds just these four.
  for (const weekday of [-50, 20, -60, 10]) await enter(weekday);
  const { allScheduleAvailabilities } = await maria.read(
    `allScheduleAvailabilities(filter: { personId: "${personGid("Maria Alvarez")}" }) { edges { node { startTimestamp } } }`,
  );
  expect(nodesOf(allScheduleAvailabilities)).toEqual(
    [10, 20, -50, -60].map((weekday) => ({ startTimestamp: at(weekday, 0) })),
  );
});
