import { dirname } from "node:path";
import { expect, test, vi } from "vitest";
import { dataFolder } from "../../platform/dataFolder.node";
import { keyValue } from "../../platform/keyValue";
import { driveClock } from "../../testing/clock";
import { createLogin, type LoginSteps } from "./loginFlow";
import { getOfferedLanguages } from "./offeredLanguages";
import { filterAndSortPeople, getShortNames, getTimeoutSeconds } from "./people";
import { checkPin, DELETE_KEY, getLockDuration, NOTHING_TYPED, PinState, pressPinKey } from "./pin";

const clock = driveClock(Date.UTC(2026, 0, 5));

const amy = { id: "amy", pin: "1234", language: "en" };
const bob = { id: "bob", pin: "4321", language: null };

test("five wrong PINs lock the pad for everybody, for five minutes", async () => {
  expect(await checkPin("123", 4, amy)).toEqual({ pinState: PinState.INCOMPLETE });
  // A program could enter several PINs while the first is still being checked.
  const entries = await Promise.all(Array.from({ length: 4 }, () => checkPin("0000", 4, amy)));
  expect(entries.map(({ pinState }) => pinState)).toEqual(Array(4).fill(PinState.INCORRECT));
  // The wrong entries still count after another person has signed in.
  expect(await checkPin("4321", 4, bob)).toEqual({ pinState: PinState.CORRECT, person: bob });
  expect(await checkPin("0000", 4, amy)).toEqual({ pinState: PinState.LOCKED, lockDuration: 5 });

  await clock.advance(4 * 60_000 + 1);
  expect(await checkPin("4321", 4, bob)).toEqual({ pinState: PinState.LOCKED, lockDuration: 1 });
  clock.set(0);
  expect(await getLockDuration()).toBe(5);
  await clock.advance(5 * 60_000);
  expect(await checkPin("1234", 4, amy)).toEqual({ pinState: PinState.CORRECT, person: amy });
});

test("wrong PINs of several days lock nobody out", async () => {
  for (let day = 0; day < 6; day += 1) {
    expect(await checkPin("0000", 4, amy)).toEqual({ pinState: PinState.INCORRECT });
    await clock.advance(24 * 60 * 60_000);
  }
});

test("a full device says what is wrong with a PIN, and lets in who mends it", async () => {
  await checkPin("0000", 4, amy);
  const set = vi.spyOn(keyValue, "set").mockRejectedValue(new Error("No room"));
  expect(await checkPin("0000", 4, amy)).toEqual({ pinState: PinState.INCORRECT });
  expect(await checkPin("1234", 4, amy)).toEqual({ pinState: PinState.CORRECT, person: amy });
  set.mockRestore();
  await checkPin("1234", 4, amy);
});

test("people get in, and wrong PINs still lock, while the device can't get at what it has stored", async () => {
  for (let tries = 0; tries < 3; tries += 1) await checkPin("0000", 4, amy);
  const lost = [vi.spyOn(keyValue, "get"), vi.spyOn(keyValue, "set")];
  for (const call of lost) call.mockRejectedValue(new Error("Connection lost"));
  expect(await checkPin("4321", 4, bob)).toEqual({ pinState: PinState.CORRECT, person: bob });
  expect(await checkPin("0000", 4, amy)).toEqual({ pinState: PinState.INCORRECT });
  expect(await checkPin("0000", 4, amy)).toEqual({ pinState: PinState.LOCKED, lockDuration: 5 });
  expect(await getLockDuration()).toBe(5);
  for (const call of lost) call.mockRestore();
  await clock.advance(5 * 60_000);
});

test("a restart of the application does not start the count of wrong PINs anew", async () => {
  for (let tries = 0; tries < 4; tries += 1) await checkPin("0000", 4, amy);
  const folder = dirname(dataFolder("keyValue"));
  vi.resetModules();
  (await import("../../platform/dataFolder.node")).setDataFolder(folder);
  (await import("../../testing/clock")).stopClock(clock.now());
  const restarted = await import("./pin");
  expect((await restarted.checkPin("0000", 4, amy)).pinState).toBe(PinState.LOCKED);
});

test.each([
  [["1"], "1", "1"],
  [["1", "2", "3", "4", "7"], "7", "2347"],
  [["1", "2", "3", "4", DELETE_KEY], "123", "123"],
  [["1", DELETE_KEY, DELETE_KEY], "", ""],
])("after the keys %j the pad shows %j, and %j is compared", (keys, entry, last) =>
  expect(keys.reduce((typed, key) => pressPinKey(key, typed, 4), NOTHING_TYPED)).toMatchObject({
    entry,
    last,
  }),
);

const named = (...names: string[]) =>
  names.map((name) => {
    const [firstName = "", lastName = ""] = name.split(" ");
    return { firstName, lastName };
  });

test("people are found by the first letter, and told apart by as much of their name as it takes", () => {
  const people = named("bob Zed", "Amy Lee", "Bob Able", "Élise Roy", "3po Ray", " Nobody");
  expect(filterAndSortPeople(people, "B")).toEqual(named("Bob Able", "bob Zed"));
  expect(filterAndSortPeople(people, "#")).toEqual(named("3po Ray", "Élise Roy"));
  expect(filterAndSortPeople(people, "Show All")).toHaveLength(6);
  expect(getShortNames(named("Ann Baker", "Ben Day", "Ann Cole", "Ann Brown"))).toEqual([
    "Ann Baker",
    "Ben",
    "Ann C.",
    "Ann Brown",
  ]);
});

test.each([
  [null, [], null],
  [15, null, 900],
  [null, [5], 300],
  [30, [10, null], 600],
  [30, [0], 0],
])("company %j and roles %j sign out after %j seconds", (company, roles, expected) =>
  expect(
    getTimeoutSeconds(
      company,
      roles?.map((employeeTimeout) => ({ employeeTimeout })),
    ),
  ).toBe(expected),
);

test("languages that came later are offered where they are wanted", () => {
  expect(getOfferedLanguages(false, false)).toEqual(["en", "es", "fr", "zh-cn"]);
  expect(getOfferedLanguages(false, true)).toContain("ar");
  expect(getOfferedLanguages(true, false)).not.toContain("ar");
});

const flow = (isSignedIn = false, timeRunsOut = false) => {
  const events: string[] = [];
  const finish: ((person: typeof amy | typeof bob | null) => void)[] = [];
  const steps: LoginSteps = {
    isSignedIn: () => isSignedIn,
    signOut: () => void events.push("sign out"),
    signIn(person, timeout) {
      isSignedIn = true;
      events.push(`sign in ${JSON.stringify(person)} ${timeout}`);
    },
    choosePerson: () => {
      events.push("choose");
      return new Promise((resolve) =>
        finish.push((person) => resolve(person && { person, timeoutSeconds: 60 })),
      );
    },
    askForLanguage: async () => void events.push("language"),
    async showAnnouncements() {
      events.push("announcements");
      if (timeRunsOut) isSignedIn = false;
    },
  };
  return { events, finish, login: createLogin(steps) };
};

test("the follow-up waits for all that is asked of the person, and the PIN goes no further", async () => {
  const { events, finish, login } = flow(true);
  const result = login(() => events.push("follow-up"));
  finish[0]?.(bob);
  expect(await result).toEqual({ id: "bob", language: null });
  expect(events).toEqual([
    "sign out",
    "choose",
    'sign in {"id":"bob","language":null} 60',
    "language",
    "announcements",
    "follow-up",
  ]);
});

test("whoever reads until their time has run out has signed in for nothing", async () => {
  const { events, finish, login } = flow(false, true);
  const result = login(() => events.push("follow-up"));
  finish[0]?.(amy);
  expect(await result).toBeNull();
  expect(events.at(-1)).toBe("announcements");
});

test("a double tap opens one login; a cancelled one runs nothing", async () => {
  const { events, finish, login } = flow();
  const first = login(() => events.push("first"));
  await clock.advance(900);
  const second = login(() => events.push("second"));
  await clock.advance(900);
  const third = login();
  finish[0]?.(null);
  expect(await Promise.all([first, second, third])).toEqual([null, null, null]);
  expect(events).toEqual(["choose"]);
  await clock.advance(1000);
  void login();
  expect(events).toEqual(["choose", "choose"]);
});

test("whoever signs in right after somebody else gets a login of their own, and a double tap opens one", async () => {
  const { events, finish, login } = flow(true);
  const first = login();
  void login();
  finish[0]?.(bob);
  await first;
  void login();
  expect(events.filter((event) => event === "choose")).toHaveLength(2);
});
