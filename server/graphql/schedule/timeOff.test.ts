import { expect, test } from "vitest";
import { getId } from "../../../app/core/globalId";
import { DAYS_OF_THE_WEEK } from "../../../app/core/time/calendar";
import { locationGid, nodesOf, personGid, startSchedule } from "./testSchedule";

const { at, now, signIn, wait } = await startSchedule();
const marcus = await signIn("Marcus Bell");
const priya = await signIn("Priya Raman");
const maria = await signIn("Maria Alvarez");
const daniel = await signIn("Daniel Okafor");

const [HARBORSIDE, MILL, LIGHTHOUSE] = ["Harborside Kitchen", "Old Mill Kitchen", "Lighthouse Kitchen"].map(
  locationGid,
) as [string, string, string];
const DAY = 24 * 3600;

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
const decide = (who: typeof maria, word: string, input: object) => {
  const name = word === "approve" ? "approveAvailabilityRequest" : "denyScheduleAvailabilityRequest";
  return who.mutate(`${name} { scheduleAvailability { status approvedTimestamp approverReason } }`, input);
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
  const cancel = (input: object) =>
    marcus.mutate(
      "cancelScheduleAvailabilityRequest { deletedId scheduleAvailability { locations { name } } }",
      {
        id,
        ...input,
      },
    );
  expect(await cancel({ allLocations: false, locationIds: [HARBORSIDE] })).toEqual({
    deletedId: null,
    scheduleAvailability: { locations: [{ name: "Old Mill Kitchen" }] },
  });
  expect(
    await marcus.mutate(`updateScheduleAvailability { ${FIELDS} }`, { id, allLocations: true }),
  ).toMatchObject({
    scheduleAvailability: { locations: [{ name: "Harborside Kitchen" }, { name: "Old Mill Kitchen" }] },
  });
  expect(await cancel({ allLocations: true })).toEqual({ deletedId: id, scheduleAvailability: null });
  await expect(cancel({ allLocations: true })).rejects.toThrow("was withdrawn");
});

const refusalOf = async (request: Promise<unknown>) => {
  const message = await request.then(
    () => "",
    (error: unknown) => (error as Error).message,
  );
  return JSON.parse(message.split(" errorMap:")[1] ?? "null") as unknown;
};

test("a refusal says which locations don't grant it, and why", async () => {
  // The mill has days without time off, and at the lighthouse he has no work.
  const blocked = { startTimestamp: now + 20 * DAY, endTimestamp: now + 21 * DAY };
  const ask = (input: object) =>
    marcus.mutate("createScheduleAvailability { clientMutationId }", { ...off(0), ...input });
  const [mill, lighthouse] = [MILL, LIGHTHOUSE].map((id) => getId(id));
  expect(await refusalOf(ask({ ...blocked, locationIds: [HARBORSIDE, MILL, LIGHTHOUSE] }))).toEqual({
    ERROR_TIMEOFF_BLOCKED_DATE: [mill],
    ERROR_MULTI_LOCATION_NO_ROLE: [lighthouse],
  });
  expect(await refusalOf(ask({ startTimestamp: now + DAY, endTimestamp: now + 2 * DAY }))).toEqual({
    ERROR_INSUFFICIENT_ADVANCE_NOTICE: [getId(HARBORSIDE)],
  });
  for (const name of ["Priya Raman", "Tom Becker"])
    await maria.mutate("createScheduleAvailability { clientMutationId }", {
      ...off(2),
      personId: personGid(name),
      isApproved: true,
    });
  expect(await refusalOf(ask(off(2)))).toEqual({ ERROR_DAILY_TIMEOFF_LIMIT_EXCEEDED: [getId(HARBORSIDE)] });
  expect(await refusalOf(ask({ ...blocked, locationIds: [HARBORSIDE] }))).toBeNull();
});

test("the first word holds, until somebody who knows it says another", async () => {
  const id = idOf(await priya.mutate(`createScheduleAvailability { ${FIELDS} }`, off(8)));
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
  wait(60);
  const anew = { id, approvedTimestamp: now };
  expect(await decide(daniel, "approve", anew)).toMatchObject({
    scheduleAvailability: { status: "APPROVED" },
  });
  await expect(decide(maria, "deny", anew)).rejects.toThrow("Daniel has already approved");

  const correct = (input: object) =>
    priya.mutate(`updateScheduleAvailability { ${FIELDS} }`, { id, ...input });
  expect(await correct({ reason: "A trip" })).toMatchObject({ scheduleAvailability: { status: "APPROVED" } });
  expect(await correct({ endTimestamp: at(10, 0) })).toMatchObject({
    scheduleAvailability: { status: "PENDING_APPROVAL", reason: "A trip" },
  });
});

test("the next time off comes first, and what is over last", async () => {
  const enter = (weekday: number) =>
    maria.mutate("createScheduleAvailability { clientMutationId }", off(weekday));
  for (const weekday of [-50, 20, -60, 10]) await enter(weekday);
  const { allScheduleAvailabilities } = await maria.read(
    `allScheduleAvailabilities(filter: { personId: "${personGid("Maria Alvarez")}" }) { edges { node { startTimestamp } } }`,
  );
  expect(nodesOf(allScheduleAvailabilities)).toEqual(
    [10, 20, -50, -60].map((weekday) => ({ startTimestamp: at(weekday, 0) })),
  );
});

const week = (startTime = "9:00", timeToEnd = 480) => [
  {
    type: "AVAILABLE",
    repetition: {
      daysOfWeek: DAYS_OF_THE_WEEK,
      repetitionTimes: [{ startTime, timeToEnd, timeToEndScale: "MINUTES" }],
    },
  },
];
const createGroup = async (who: typeof marcus, startTimestamp: number, input: object = {}) => {
  const { scheduleAvailabilityGroup } = await who.mutate(
    "createScheduleAvailabilityGroup { scheduleAvailabilityGroup { id status } }",
    { scheduleAvailabilities: week(), startTimestamp, ...input },
  );
  return scheduleAvailabilityGroup as { id: string; status: string };
};
const groupsOf = async (name: string, since = now - 365 * DAY) =>
  nodesOf<{ id: string; status: string; startTimestamp: number; endTimestamp: number | null }>(
    (
      await maria.read(
        `allScheduleAvailabilityGroups(filter: { personId: "${personGid(name)}", startTimestamp: ${since} })
          { edges { node { id status startTimestamp endTimestamp } } }`,
      )
    ).allScheduleAvailabilityGroups,
  );

test("a week holds until the next one that was approved begins", async () => {
  // Hers has stood for over a year.
  const [first, asked] = await groupsOf("Priya Raman");
  expect(first).toMatchObject({ status: "APPROVED", endTimestamp: null });
  expect(first!.startTimestamp).toBeLessThan(now - 365 * DAY);
  expect(asked).toMatchObject({ status: "PENDING_APPROVAL" });

  const { id } = await createGroup(priya, at(0, 0));
  const oldRequests = async () =>
    nodesOf(
      (
        await maria.read(
          `allScheduleAvailabilities(filter: { personId: "${personGid("Priya Raman")}", types: [UNAVAILABLE],
            filterByRejected: false }) { edges { node { id } } }`,
        )
      ).allScheduleAvailabilities,
    );
  expect(await oldRequests()).toHaveLength(1);
  await maria.mutate("approveScheduleAvailabilityGroup { clientMutationId }", { id });
  expect((await groupsOf("Priya Raman"))[0]).toMatchObject({ endTimestamp: at(0, 0) - 1 });
  expect(await oldRequests()).toEqual([]);
  await priya.mutate("deleteScheduleAvailabilityGroup { deletedId }", { id });
  expect(await groupsOf("Priya Raman")).toEqual([first, asked]);
});

test("changed entries stay, and a manager has to look at them again", async () => {
  const { id, status } = await createGroup(maria, at(0, 0), {
    personId: personGid("Marcus Bell"),
    isApproved: true,
  });
  expect(status).toBe("APPROVED");
  const entries = "scheduleAvailabilities { id repetition { repetitionTimes { startTime timeToEnd } } }";
  const { scheduleAvailabilityGroup } = await marcus.read(
    `scheduleAvailabilityGroup(id: "${id}") { ${entries} }`,
  );
  const [known] = (scheduleAvailabilityGroup as { scheduleAvailabilities: { id: string }[] })
    .scheduleAvailabilities;
  const changed = await marcus.mutate(
    `updateScheduleAvailabilityGroup { scheduleAvailabilityGroup { status ${entries} } }`,
    {
      id,
      startTimestamp: at(0, 0),
      scheduleAvailabilities: [{ id: known?.id, ...week("21:30", 240)[0] }, ...week()],
    },
  );
  expect(changed.scheduleAvailabilityGroup).toMatchObject({
    status: "PENDING_APPROVAL",
    scheduleAvailabilities: [
      { id: known?.id, repetition: { repetitionTimes: [{ startTime: "21:30", timeToEnd: 240 }] } },
      { id: expect.not.stringMatching(known!.id) as unknown },
    ],
  });
});

test("the week in force goes on until a changed one is approved and begins", async () => {
  const [present] = await groupsOf("Priya Raman");
  const { id, startTimestamp } = present!;
  await priya.mutate("updateScheduleAvailabilityGroup { clientMutationId }", {
    id,
    startTimestamp: at(70, 0),
    scheduleAvailabilities: week(),
  });
  const kept = { status: "APPROVED", startTimestamp };
  expect((await groupsOf("Priya Raman"))[0]).toMatchObject({ ...kept, endTimestamp: null });
  await maria.mutate("approveScheduleAvailabilityGroup { clientMutationId }", { id });
  const weeks = await groupsOf("Priya Raman");
  expect(weeks[0]).toMatchObject({ ...kept, endTimestamp: at(70, 0) - 1 });
  expect(weeks.at(-1)).toMatchObject({ id, status: "APPROVED", startTimestamp: at(70, 0) });
});

test("who ends an exception needs nobody's word, who makes it longer does", async () => {
  const plan = {
    startTimestamp: at(-30, 0),
    endTimestamp: at(30, 0),
    intervalAmount: 2,
    intervalType: "WEEK",
    scheduleAvailabilities: week(),
  };
  const shown = "{ scheduleAvailabilityException { id status endTimestamp } }";
  const created = await priya.mutate(`createScheduleAvailabilityException ${shown}`, plan);
  const { id, status } = created.scheduleAvailabilityException as { id: string; status: string };
  expect(status).toBe("PENDING_APPROVAL");
  await maria.mutate("approveScheduleAvailabilityException { clientMutationId }", { id });
  const change = async (input: object) =>
    (await priya.mutate(`updateScheduleAvailabilityException ${shown}`, { id, ...input }))
      .scheduleAvailabilityException;
  expect(await change({ endTimestamp: at(1, 0) })).toMatchObject({
    status: "APPROVED",
    endTimestamp: at(1, 0),
  });
  const isThere = async (time: number) => {
    const { allScheduleAvailabilityExceptions: found } = await priya.read(
      `allScheduleAvailabilityExceptions(filter: { startTimestamp: ${time} }) { edges { node { id } } }`,
    );
    return nodesOf<{ id: string }>(found).some((exception) => exception.id === id);
  };
  expect([await isThere(at(1, 23)), await isThere(at(2, 1))]).toEqual([true, false]);
  expect(await change({ endTimestamp: at(2, 0) })).toMatchObject({ status: "PENDING_APPROVAL" });
  await expect(change({ endTimestamp: at(-31, 0) })).rejects.toThrow("last day");
});
