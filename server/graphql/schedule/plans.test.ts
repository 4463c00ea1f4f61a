/*
 * Plays requests for availability through the GraphQL mutations and reads back their status and
 * dates: staff ask and change, Maria decides. Weeks and exceptions share most rules, so some tests
 * run once for each kind. All tests work on one schedule that is started once, so what one leaves
 * behind is there for the next: several withdraw what they made, and others use a person whom no
 * earlier test has touched.
 */
import { expect, test } from "vitest";
import { DAYS_OF_THE_WEEK } from "../../../app/core/time/calendar";
import type { Seen } from "../../../app/graphql/client/seen";
import type {
  ScheduleAvailabilityException,
  ScheduleAvailabilityGroup,
} from "../../../app/schedule/availability/records";
import { getSeenException, getSeenWeek } from "../../../app/schedule/availability/seenTimes";
import { locationGid, nodesOf, personGid, startSchedule } from "./testSchedule";

const { at, now, signIn } = await startSchedule();
const marcus = await signIn("Marcus Bell");
const priya = await signIn("Priya Raman");
const maria = await signIn("Maria Alvarez");
/**
 * In seconds, the unit of all timestamps here.
 */
const DAY = 24 * 3600;

/**
 * One entry for every day of the week, by default from 9:00 for 480 minutes, thus until 17:00. It
 * has no id, so the server takes it for a new entry unless a test adds one.
 */
const week = (startTime = "9:00", timeToEnd = 480) => [
  {
    type: "AVAILABLE",
    repetition: {
      daysOfWeek: DAYS_OF_THE_WEEK,
      repetitionTimes: [{ startTime, timeToEnd, timeToEndScale: "MINUTES" }],
    },
  },
];
/** What a screen reads of a week or an exception. */
const SHOWN = `id status startTimestamp endTimestamp scheduleAvailabilities {
  type reason locations { id } repetition { daysOfTheWeek repetitionTimes { startTime timeToEnd timeToEndScale } } }`;
/**
 * The input comes last and may override the defaults. Without a personId, the week is for whoever
 * is signed in.
 */
const createGroup = async (who: typeof marcus, startTimestamp: number, input: object = {}) => {
  const { scheduleAvailabilityGroup } = await who.mutate(
    "createScheduleAvailabilityGroup { scheduleAvailabilityGroup { id status } }",
    { scheduleAvailabilities: week(), startTimestamp, ...input },
  );
  return scheduleAvailabilityGroup as { id: string; status: string };
};
/**
 * Maria reads, since she may see everybody's plans. They come sorted by their start, which is why
 * tests can take the first as the earliest and the last as the latest. Withdrawn ones are missing,
 * as no status is asked for.
 */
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
  // Her approved week has stood for over a year.
  const [first, asked] = await groupsOf("Priya Raman");
  expect(first).toMatchObject({ status: "APPROVED", endTimestamp: null });
  // It began before the span that groupsOf asks for, and is found all the same: a week without an
  // end is never over.
  expect(first!.startTimestamp).toBeLessThan(now - 365 * DAY);
  expect(asked).toMatchObject({ status: "PENDING_APPROVAL" });

  const { id } = await createGroup(priya, at(0, 0));
  // Counts the requests of another kind that Priya made for times when she is unavailable. The one
  // she has is listed while her new week waits, and no longer once that is approved.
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
  // The end is worked out from the start of the next approved week, less one second, and is not
  // stored with the plan.
  expect((await groupsOf("Priya Raman"))[0]).toMatchObject({ endTimestamp: at(0, 0) - 1 });
  expect(await oldRequests()).toEqual([]);
  await priya.mutate("deleteScheduleAvailabilityGroup { deletedId }", { id });
  // For that reason, withdrawing the newer week is enough to make the older one endless again, and
  // the list is exactly what it was at the start.
  expect(await groupsOf("Priya Raman")).toEqual([first, asked]);
});

// Maria creates the week for Marcus as approved, so the later PENDING_APPROVAL can only come from
// his own change.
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
  // The first entry carries the known id and new times, the second has no id. The same id must
  // come back with 21:30 and 240 minutes, and the other entry must get an id of its own.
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

test("nobody decides on a week that was changed since they opened it", async () => {
  const { id } = await createGroup(priya, at(0, 0));
  // Reads what a manager's screen would show and reduces it to the seen times, which approve then
  // sends along with the request.
  const read = async () => {
    const { scheduleAvailabilityGroup } = await maria.read(
      `scheduleAvailabilityGroup(id: "${id}") { ${SHOWN} }`,
    );
    return getSeenWeek(scheduleAvailabilityGroup as ScheduleAvailabilityGroup);
  };
  const approve = (seenTimes: readonly unknown[]) =>
    maria.mutate("approveScheduleAvailabilityGroup { clientMutationId }", { id }, { seenTimes });
  // Must be read before Priya's update, as the test depends on this state being out of date
  // afterwards.
  const seen = await read();
  await priya.mutate("updateScheduleAvailabilityGroup { clientMutationId }", {
    id,
    startTimestamp: at(0, 0),
    scheduleAvailabilities: week("18:00", 120),
  });
  await expect(approve(seen)).rejects.toThrow("has changed since you opened it");
  // A fresh read is all it takes: the same person may approve the same week once the seen times
  // match again.
  await approve(await read());
  // The next tests expect Priya's week in force to be first and without an end, so this approved
  // one must go.
  await priya.mutate("deleteScheduleAvailabilityGroup { deletedId }", { id });
});

test.each([
  ["ScheduleAvailabilityGroup", SHOWN, getSeenWeek, {}],
  [
    "ScheduleAvailabilityException",
    `${SHOWN} intervalAmount`,
    getSeenException,
    { endTimestamp: at(120, 0), intervalAmount: 2, intervalType: "WEEK" },
  ],
] as const)(
  "nobody changes or withdraws %s as it was before another device changed it",
  async (type, shown, getSeen, more) => {
    // Two sessions of one person stand for two devices. The server has to tell them apart,
    // although both have the same rights.
    const [tablet, phone] = [await signIn("Lucía Herrera"), await signIn("Lucía Herrera")];
    // Makes the name of the field from that of the type: "ScheduleAvailabilityGroup" becomes
    // "scheduleAvailabilityGroup".
    const field = `s${type.slice(1)}`;
    const plan = { startTimestamp: at(84, 0), ...more };
    interface Shown {
      readonly id: string;
      readonly seen: Seen;
    }
    // Sends a change with what the device saw before, and returns what it sees afterwards. Each
    // result can thus be handed to a later call, to act from an up-to-date or an outdated screen.
    const write = async (
      who: typeof tablet,
      word: string,
      startTime: string,
      { id, seen }: Partial<Shown>,
    ) => {
      const input = { ...plan, id, scheduleAvailabilities: week(startTime) };
      const record = (await who.mutate(`${word}${type} { ${field} { ${shown} } }`, input, seen))[
        field
      ] as ScheduleAvailabilityException;
      return { id: record.id, seen: { seenTimes: getSeen(record) } };
    };
    const refused = "has changed since you opened it";
    const created = await write(tablet, "create", "7:00", {});
    await maria.mutate(`approve${type} { clientMutationId }`, { id: created.id });
    // Its screen may not show the manager's decision yet.
    const first = await write(tablet, "update", "8:00", created);
    // The phone did not write last, so its seen times are compared. They pass because they are the
    // very state that the tablet has just stored.
    const second = await write(phone, "update", "9:00", first);
    // Always sends the state of the first update, whichever device asks. It is outdated from here
    // on, so only the question of who wrote last decides the outcome.
    const remove = (who: typeof tablet) =>
      who.mutate(`delete${type} { clientMutationId }`, { id: first.id }, first.seen);
    await expect(write(tablet, "update", "10:00", first)).rejects.toThrow(refused);
    await expect(remove(tablet)).rejects.toThrow(refused);
    // Only an exception can be created in place of another one. Naming a replaced plan must not be
    // a way around the comparison.
    if ("intervalType" in more)
      await expect(
        write(tablet, "create", "10:00", { seen: { ...first.seen, replacedId: first.id } }),
      ).rejects.toThrow(refused);
    // The phone has changed it last, and may not have heard of that yet.
    await write(phone, "update", "11:00", first);
    await write(phone, "update", "12:00", second);
    // The same request was refused to the tablet above. It passes here since the phone is the last
    // author.
    await remove(phone);
  },
);

test("the week in force goes on until a changed one is approved and begins", async () => {
  const [present] = await groupsOf("Priya Raman");
  const { id, startTimestamp } = present!;
  // The changed plan keeps its id and waits for a decision, while a copy under a new id stays
  // approved with the old start.
  await priya.mutate("updateScheduleAvailabilityGroup { clientMutationId }", {
    id,
    startTimestamp: at(70, 0),
    scheduleAvailabilities: week(),
  });
  const kept = { status: "APPROVED", startTimestamp };
  expect((await groupsOf("Priya Raman"))[0]).toMatchObject({ ...kept, endTimestamp: null });
  await maria.mutate("approveScheduleAvailabilityGroup { clientMutationId }", { id });
  const weeks = await groupsOf("Priya Raman");
  // The copy had begun before the approval, so it is not withdrawn but ends one second before day
  // 70.
  expect(weeks[0]).toMatchObject({ ...kept, endTimestamp: at(70, 0) - 1 });
  expect(weeks.at(-1)).toMatchObject({ id, status: "APPROVED", startTimestamp: at(70, 0) });

  // Once it is changed itself, the other one no longer takes it away.
  for (const [changed, day] of [
    [weeks[0]!.id, 28],
    [id, 77],
  ] as const) {
    await priya.mutate("updateScheduleAvailabilityGroup { clientMutationId }", {
      id: changed,
      startTimestamp: at(day, 0),
      scheduleAvailabilities: week(),
    });
    await maria.mutate("approveScheduleAvailabilityGroup { clientMutationId }", { id: changed });
  }
  // Three remain. The week in force had begun and goes on until day 28. Its changed version holds
  // from then until day 77. The copy that was kept of day 70 had not begun when the move to day 77
  // was approved, so it was withdrawn.
  const approved = (await groupsOf("Priya Raman")).filter(({ status }) => status === "APPROVED");
  expect(approved.map((plan) => plan.startTimestamp)).toEqual([startTimestamp, at(28, 0), at(77, 0)]);
});

test.each([
  ["week", "ScheduleAvailabilityGroup", {}],
  [
    "exception",
    "ScheduleAvailabilityException",
    { endTimestamp: at(90, 0), intervalAmount: 2, intervalType: "WEEK" },
  ],
] as const)(
  "an approved %s that is still to come stays until its change is approved",
  async (_, type, more) => {
    const tom = await signIn("Tom Becker");
    const plan = { startTimestamp: at(14, 0), scheduleAvailabilities: week(), ...more };
    await maria.mutate(`create${type} { clientMutationId }`, {
      ...plan,
      personId: personGid("Tom Becker"),
      isApproved: true,
    });
    // Leaves out what has begun already, so that weeks Tom may have had before do not count. Only
    // plans from day 14 on are compared.
    const approved = async () => {
      const filter = `{ personId: "${personGid("Tom Becker")}", requestStatus: [APPROVED] }`;
      const found = await tom.read(`all${type}s(filter: ${filter}) { edges { node { id startTimestamp } } }`);
      return nodesOf<{ id: string; startTimestamp: number }>(found[`all${type}s`]).filter(
        ({ startTimestamp }) => startTimestamp > now,
      );
    };
    const [{ id } = { id: "" }] = await approved();
    // Asks for a move from day 14 to day 28 and decides on it. Before the decision, the approved
    // plan on day 14 has to be there still, as a copy.
    const decideOnChange = async (word: "approve" | "deny") => {
      await tom.mutate(`update${type} { clientMutationId }`, { id, ...plan, startTimestamp: at(28, 0) });
      expect(await approved()).toMatchObject([{ startTimestamp: at(14, 0) }]);
      await maria.mutate(`${word}${type} { clientMutationId }`, { id });
    };
    await decideOnChange("deny");
    expect(await approved()).toMatchObject([{ startTimestamp: at(14, 0) }]);
    // The plan is DENIED when it is changed this time, so no second copy is made. The one from the
    // first round still holds day 14, and is withdrawn by this approval.
    await decideOnChange("approve");
    // Compared with toEqual, to prove that the id is the original one and that the copy is gone,
    // even for a week: one that has not begun does not go on.
    expect(await approved()).toEqual([{ id, startTimestamp: at(28, 0) }]);
  },
);

test("a week that was moved to an earlier day leaves none of its old hours, however late it is approved", async () => {
  const aiko = await signIn("Aiko Tanaka");
  const { id } = await createGroup(maria, now - 2 * DAY, {
    personId: personGid("Aiko Tanaka"),
    isApproved: true,
  });
  // Nine days ago is before the old start of two days ago. The old week has begun, but does not
  // begin before the changed one, so its copy must not go on. Otherwise it would replace the new
  // hours from two days ago onwards.
  const startTimestamp = now - 9 * DAY;
  await aiko.mutate("updateScheduleAvailabilityGroup { clientMutationId }", {
    id,
    startTimestamp,
    scheduleAvailabilities: week("18:00", 120),
  });
  await maria.mutate("approveScheduleAvailabilityGroup { clientMutationId }", { id });
  const approved = (await groupsOf("Aiko Tanaka")).filter(({ status }) => status === "APPROVED");
  expect(approved).toMatchObject([{ id, startTimestamp }]);
});

test("who ends an exception needs nobody's word, who makes it longer or adds a location does", async () => {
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
  // Moving the end from day 30 to day 1 only takes days away, so the approval stands.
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
  // The stored end is the start of the last day, which counts in full. With the end at day 1,
  // 0:00, a search from 23:00 that day still finds the exception, and one from 1:00 on day 2 does
  // not.
  expect([await isThere(at(1, 23)), await isThere(at(2, 1))]).toEqual([true, false]);
  // It still counts on its last day, and is ended then, too.
  expect(await change({ endTimestamp: at(1, 10) })).toMatchObject({ status: "APPROVED" });
  // Day 3 is beyond the last day that was approved, so the exception is longer than before and
  // needs a decision.
  expect(await change({ endTimestamp: at(3, 0) })).toMatchObject({ status: "PENDING_APPROVAL" });
  await maria.mutate("approveScheduleAvailabilityException { clientMutationId }", { id });
  const places = ["Harborside Kitchen", "Old Mill Kitchen"].map(locationGid);
  expect(await change({ locationIds: places })).toMatchObject({ status: "PENDING_APPROVAL" });
  await maria.mutate("approveScheduleAvailabilityException { clientMutationId }", { id });
  // Dropping the first of the two approved locations adds nothing new, so it stands without a
  // decision, like an earlier end.
  expect(await change({ locationIds: places.slice(1) })).toMatchObject({ status: "APPROVED" });
  // The exception begins on day -30, so an end on day -31 would come before its start. This is
  // refused outright, not left for a manager to decide.
  await expect(change({ endTimestamp: at(-31, 0) })).rejects.toThrow("last day");
});
