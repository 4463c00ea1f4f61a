/*
 * Follows trades of shifts from the request through the coworker's answer to a manager's decision,
 * and checks who is refused at each step. Tom asks in most tests, Lucía is usually the coworker,
 * and Maria and Daniel decide. The tests share one schedule and one clock, so shifts pile up from
 * test to test, and each test picks days that the others don't use. `ask` opens a trade and
 * `holders` shows afterwards who has the shifts and how the trade stands.
 */
import { expect, test } from "vitest";
import { startSchedule } from "./testSchedule";

const { addShift, announced, at, changeShift, monday, signIn, wait } = await startSchedule();
const tom = await signIn("Tom Becker");
const lucia = await signIn("Lucía Herrera");
const maria = await signIn("Maria Alvarez");
const daniel = await signIn("Daniel Okafor");

/**
 * Tom is the one who asks here, so `own` has to be his shift. The status check makes sure that
 * each trade begins by waiting for the coworker.
 */
const ask = async (own: string, coworkers: string): Promise<string> => {
  const { scheduleShiftTrade } = await tom.mutate("tradeShift { scheduleShiftTrade { id status } }", {
    scheduleShiftParentId: own,
    requestedShiftParentId: coworkers,
    requestedReason: "Concert",
  });
  expect(scheduleShiftTrade).toMatchObject({ status: "PENDING_ACCEPTANCE" });
  return (scheduleShiftTrade as { id: string }).id;
};
/**
 * Gives a triple for each shift, in the order of the arguments: the holder's first name, whether a
 * swap is waiting, and the status of the last one. The last two differ on purpose, since a
 * finished trade keeps its status but no longer waits.
 */
const holders = (...shifts: readonly string[]) =>
  Promise.all(
    shifts.map(async (parentId) => {
      const { scheduleShift } = await maria.read(
        `scheduleShift(parentId: "${parentId}") { person { firstName } swapRequest { id } lastTradeRequestStatus }`,
      );
      const { person, swapRequest, lastTradeRequestStatus } = scheduleShift as {
        person: { firstName: string };
        swapRequest: object | null;
        lastTradeRequestStatus: string;
      };
      return [person.firstName, swapRequest !== null, lastTradeRequestStatus];
    }),
  );

test("a trade swaps two people once the coworker and a manager agree, and devices hear of it", async () => {
  // Tom works 36 hours in that week; with Lucía's shift it would be 44.
  [10, 12, 10].forEach((hours, day) => addShift("Tom Becker", day, [8, 8 + hours]));
  // These 4 hours bring the 32 of the first three days to 36. The trade replaces them with Lucía's
  // 12: 36 - 4 + 12 = 44, which is 4 over the maximum of 40.
  const own = addShift("Tom Becker", 4, [8, 12]);
  const coworkers = addShift("Lucía Herrera", 5, [8, 20]);
  const id = await ask(own, coworkers);
  const decide = (who: typeof maria, word: "approve" | "deny") =>
    who.mutate(`${word}ShiftTrade { scheduleShiftTrade { status } }`, { id, reason: "Fine" });

  // Being a manager is not enough as long as Lucía hasn't agreed, and Tom can't agree in her
  // place.
  await expect(decide(maria, "approve")).rejects.toThrow("has not agreed yet");
  await expect(tom.mutate("acceptShiftTrade { clientMutationId }", { id })).rejects.toThrow("not yours");
  await lucia.mutate("acceptShiftTrade { scheduleShiftTrade { id } }", { id });
  // Agreeing gives Lucía no say in the approval. Both shifts are still with their first holders at
  // this point.
  await expect(decide(lucia, "approve")).rejects.toThrow("UNAUTHORIZED");
  expect(await holders(own, coworkers)).toEqual([
    ["Tom", true, "PENDING_APPROVAL"],
    ["Lucía", true, "PENDING_APPROVAL"],
  ]);

  const hours = `originalShiftOwnerCurrentHoursByWeek { weekStartTimestamp hours }
    originalShiftOwnerProjectedHoursByWeek { hours } overtimeHourChange laborCostChange requestedReason`;
  const { scheduleShiftTrade, settings } = await maria.read(
    `scheduleShiftTrade(id: "${id}") { ${hours} } settings(filter: {}) { maxScheduleHours }`,
  );
  expect(settings).toEqual({ maxScheduleHours: 40 });
  expect(scheduleShiftTrade).toEqual({
    originalShiftOwnerCurrentHoursByWeek: [{ weekStartTimestamp: monday, hours: 36 }],
    originalShiftOwnerProjectedHoursByWeek: [{ hours: 44 }],
    overtimeHourChange: 4,
    // Tom's 44 hours cost as much as 46, in place of 36; Lucía's 4 hours in place of 12 cost 8 less.
    laborCostChange: 10 * 22 - 8 * 20,
    requestedReason: "Concert",
  });

  // Empties the shared array in place, so that the check at the end sees only what the decisions
  // announce.
  announced.length = 0;
  // Two managers decide at once and only one may win. `allSettled` keeps the refusal as a value,
  // where `all` would reject and lose the other answer.
  const answers = await Promise.allSettled([decide(maria, "approve"), decide(daniel, "deny")]);
  expect(answers).toMatchObject([
    { status: "fulfilled", value: { scheduleShiftTrade: { status: "APPROVED" } } },
    { status: "rejected", reason: { message: "Maria has already approved this request." } },
  ]);
  expect(await holders(own, coworkers)).toEqual([
    ["Lucía", false, "APPROVED"],
    ["Tom", false, "APPROVED"],
  ]);
  // One announcement with two rows: both shifts change hands in a single write, and devices don't
  // hear of a state in which one person has both.
  expect(announced).toMatchObject([{ table: "ScheduleShift", rows: [expect.anything(), expect.anything()] }]);
});

test("a manager who has asked for a trade leaves the decision to another one, who may be the coworker", async () => {
  const robin = await signIn("Robin Keller");
  // Both shifts are in this role, because a trade is refused when either person lacks the role of
  // the shift they would get.
  const role = "General manager";
  const { scheduleShiftTrade } = await maria.mutate("tradeShift { scheduleShiftTrade { id } }", {
    scheduleShiftParentId: addShift("Maria Alvarez", 9, [8, 12], { role }),
    requestedShiftParentId: addShift("Robin Keller", 10, [8, 12], { role }),
  });
  const { id } = scheduleShiftTrade as { id: string };
  await robin.mutate("acceptShiftTrade { clientMutationId }", { id });
  // Maria is a manager, but she asked for this trade herself, so she may neither approve nor deny
  // it. Robin may, although the trade is partly Robin's own.
  for (const word of ["approve", "deny"])
    await expect(maria.mutate(`${word}ShiftTrade { clientMutationId }`, { id })).rejects.toThrow(
      "Another manager decides",
    );
  expect(await robin.mutate("approveShiftTrade { scheduleShiftTrade { status } }", { id })).toEqual({
    scheduleShiftTrade: { status: "APPROVED" },
  });
});

test("what is asked twice with one id is done once", async () => {
  const input = {
    scheduleShiftParentId: addShift("Tom Becker", 7, [8, 12]),
    requestedShiftParentId: addShift("Lucía Herrera", 8, [8, 12]),
    requestedReason: "Concert",
    clientMutationId: "again",
  };
  const text = "tradeShift { scheduleShiftTrade { id } }";
  // The second call gets the first one's answer back. Without the shared `clientMutationId` it
  // would count as a new request and fail, as the next line shows, because both shifts are already
  // in a waiting trade.
  expect(await tom.mutate(text, input)).toEqual(await tom.mutate(text, input));
  await expect(tom.mutate(text, { ...input, clientMutationId: "other" })).rejects.toThrow("another request");
});

test.each([
  ["the one who asked withdraws it", tom, "cancelShiftTrade", "CANCELED", false],
  ["the coworker says no", lucia, "rejectShiftTrade", "REJECTED", false],
  ["the coworker says no after all", lucia, "rejectShiftTrade", "CANCELED", true],
] as const)("a trade ends when %s", async (_, person, mutation, status, isAccepted) => {
  // Gives each case its own day, so that their shifts never meet: 14 for the withdrawal, 15 for
  // the refusal, and 14 + 4 = 18 for the refusal after agreeing.
  const day = 14 + ["CANCELED", "REJECTED"].indexOf(status) + (isAccepted ? 4 : 0);
  const own = addShift("Tom Becker", day, [8, 12]);
  const id = await ask(own, addShift("Lucía Herrera", day, [14, 18]));
  if (isAccepted) await lucia.mutate("acceptShiftTrade { clientMutationId }", { id });
  // The mutation that withdraws a trade takes its id under another name than the rest.
  const input = mutation === "cancelShiftTrade" ? { scheduleShiftTradeId: id } : { id };
  await person.mutate(`${mutation} { clientMutationId }`, input);
  expect(await holders(own)).toEqual([["Tom", false, status]]);
  await expect(lucia.mutate("acceptShiftTrade { clientMutationId }", { id })).rejects.toThrow("no longer");
  // An agreement that is taken back counts as withdrawn, not as a refusal, so two of the three
  // cases share a message.
  await expect(maria.mutate("approveShiftTrade { clientMutationId }", { id })).rejects.toThrow(
    status === "REJECTED" ? "has said no" : "was withdrawn",
  );
});

// Shifts are made by functions, so that each pair is added when its own test runs and not while
// the table is built.
test.each([
  [
    "of somebody else",
    () => [addShift("Priya Raman", 21, [8, 9]), addShift("Lucía Herrera", 21, [8, 9])],
    "not yours",
  ],
  [
    "that nobody has",
    () => [addShift("Tom Becker", 22, [8, 9]), addShift(null, 22, [8, 9])],
    "coworker's shift",
  ],
  [
    "at a time when they work",
    () => {
      // This third shift causes the refusal: from 14 to 15 it overlaps the one from 12 to 15 that
      // Tom would get.
      addShift("Tom Becker", 23, [14, 18]);
      return [addShift("Tom Becker", 23, [8, 9]), addShift("Lucía Herrera", 23, [12, 15])];
    },
    "You already work",
  ],
  [
    "in a role that the coworker doesn't have",
    () => [
      addShift("Tom Becker", 24, [8, 9], { role: "Front of house" }),
      addShift("Lucía Herrera", 24, [10, 11]),
    ],
    "Lucía doesn't have the role",
  ],
  [
    "of different locations",
    () => [
      addShift("Tom Becker", 25, [8, 9]),
      addShift("Lucía Herrera", 25, [10, 11], { place: "Old Mill Kitchen" }),
    ],
    "different locations",
  ],
] as const)("nobody trades shifts %s", async (_, create, refusal) => {
  const [own, coworkers] = create();
  const input = { scheduleShiftParentId: own, requestedShiftParentId: coworkers };
  await expect(tom.mutate("tradeShift { clientMutationId }", input)).rejects.toThrow(refusal);
});

test("reasons and costs are for those whom they concern", async () => {
  const id = await ask(addShift("Tom Becker", 28, [8, 12]), addShift("Lucía Herrera", 28, [14, 18]));
  const read = async (who: typeof tom) =>
    (await who.read(`scheduleShiftTrade(id: "${id}") { requestedReason laborCostChange }`))
      .scheduleShiftTrade;
  // Hannah has no part in the trade. The fields come back as null instead of failing the whole
  // query.
  expect(await read(await signIn("Hannah Lindqvist"))).toEqual({
    requestedReason: null,
    laborCostChange: null,
  });
  expect(await read(lucia)).toEqual({ requestedReason: "Concert", laborCostChange: null });
  // Each gives 4 hours and gets 4, so the trade costs nothing more. Lucía sees the reason, but
  // costs are kept for managers.
  expect(await read(maria)).toEqual({ requestedReason: "Concert", laborCostChange: 0 });
});

test("nobody agrees to times that they have not seen", async () => {
  const [own, coworkers] = [addShift("Tom Becker", 35, [8, 12]), addShift("Lucía Herrera", 35, [14, 18])];
  const id = await ask(own, coworkers);
  const seenTimes = [8, 12, 14, 18].map((hour) => at(35, hour));
  // Adds 10 hours to the first pair, start and end of Tom's shift, so 8 to 12 becomes 18 to 22.
  // Lucía's pair stays as it is. The order has to match the server's: first the shift offered,
  // then the one asked for.
  const moved = seenTimes.map((time, index) => time + (index < 2 ? 10 * 3600 : 0));
  const answer = (who: typeof maria, mutation: string, times: readonly number[]) =>
    who.mutate(`${mutation} { scheduleShiftTrade { status } }`, { id }, { seenTimes: times });
  await expect(answer(lucia, "acceptShiftTrade", moved)).rejects.toThrow("has changed since");
  await answer(lucia, "acceptShiftTrade", seenTimes);
  changeShift(own, { hours: 10 });
  // Denying compares the seen times too, so a manager with an outdated view can't end the trade
  // either.
  for (const mutation of ["approveShiftTrade", "denyShiftTrade"])
    await expect(answer(maria, mutation, seenTimes)).rejects.toThrow("has changed since");
  // Knowing the new times doesn't help: Lucía agreed to the old ones, so the trade itself is over.
  await expect(answer(maria, "approveShiftTrade", moved)).rejects.toThrow("has changed since");
  expect(await holders(own)).toEqual([["Tom", false, "CANCELED"]]);
  // Succeeds only because the ended trade no longer holds the two shifts.
  await ask(own, coworkers);
});

test("a trade ends when one of its shifts goes to somebody else, who can drop it", async () => {
  const [own, coworkers] = [addShift("Tom Becker", 36, [8, 12]), addShift("Lucía Herrera", 36, [14, 18])];
  const id = await ask(own, coworkers);
  changeShift(own, { name: "Priya Raman" });
  expect(await holders(own)).toEqual([["Priya", false, "CANCELED"]]);
  await expect(lucia.mutate("acceptShiftTrade { clientMutationId }", { id })).rejects.toThrow(
    "shifts have changed",
  );
  const priya = await signIn("Priya Raman");
  // Passes if nothing is thrown: the ended trade doesn't keep the new holder from giving the shift
  // away.
  await priya.mutate("releaseShift { clientMutationId }", { id: own });

  changeShift(own, { name: "Tom Becker" });
  await ask(own, coworkers);
  // Both shifts are back with the people named in the old trade, so the check of holders passes
  // again. The old trade has to stay ended all the same, even while a new one for the same shifts
  // is waiting.
  await expect(lucia.mutate("acceptShiftTrade { clientMutationId }", { id })).rejects.toThrow(
    "has changed since",
  );
});

test("once a shift has begun, its trade can only be denied", async () => {
  // Tom's shifts are on days 26 and 27, Lucía's on days 90 and 91, so that after the wait only one
  // side of each trade has begun.
  const [asked, agreed] = [
    await ask(addShift("Tom Becker", 27, [8, 12]), addShift("Lucía Herrera", 90, [8, 12])),
    await ask(addShift("Tom Becker", 26, [8, 12]), addShift("Lucía Herrera", 91, [8, 12])),
  ];
  await lucia.mutate("acceptShiftTrade { clientMutationId }", { id: agreed });
  // Sixty days in seconds. The clock is shared, so a test placed after this one would run at the
  // later time, when shifts on the days used above have begun.
  wait(60 * 24 * 3600);
  const [late, manager] = [await signIn("Lucía Herrera"), await signIn("Maria Alvarez")];
  await expect(late.mutate("acceptShiftTrade { clientMutationId }", { id: asked })).rejects.toThrow(
    "already begun",
  );
  await expect(manager.mutate("approveShiftTrade { clientMutationId }", { id: agreed })).rejects.toThrow(
    "already begun",
  );
  // A denial moves no shift, so it is still possible and clears a trade that nobody can approve
  // any more.
  await manager.mutate("denyShiftTrade { clientMutationId }", { id: agreed });
});
