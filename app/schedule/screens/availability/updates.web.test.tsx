/*
 * Walks through the steps by which people change their availability, in a browser and against an
 * invented server. `open` draws the overview, and its server notes each change it is asked for
 * before it decides whether to refuse it. Tests can pass a `refuse` function and a `present`
 * object, and alter what these read halfway through to imitate a busy server or another device.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { toGlobalId } from "../../../core/globalId";
import { isDeepEqual } from "../../../core/records/isDeepEqual";
import { nowInSeconds } from "../../../core/time";
import { DAYS_OF_THE_WEEK } from "../../../core/time/calendar";
import { setFeatureToggle } from "../../../state/featureToggles";
import { connectionOf, type Fields } from "../../../testing/answers";
import { availabilityRecord, dayFromToday } from "../../../testing/availability";
import { driveClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen } from "../../../testing/screen";
import { getSeenWeek } from "../../availability/seenTimes";
import Schedule from "../Schedule";

/**
 * `vi.mock` is moved above the imports, so an object that its factory uses has to be hoisted too.
 * It is an object so that a test can switch the flag after the mock is in place.
 */
const flags = vi.hoisted(() => ({ hasLocations: false }));
vi.mock("../../../core/application/devFlags", () => ({
  isFlagEnabled: (flag: string) => flag === "SCHEDULING_MULTI_LOCATION_AVAILABILITIES" && flags.hasLocations,
}));

driveClock();
const network = fakeNetwork();
const manager = { ...ana, roles: [{ id: "manager", isSchedulingAdmin: true }] };

type Write = readonly [name: string, input: Fields];

const CHANGED = "This request has changed since you opened it.";

const WRITES = [
  "createScheduleAvailabilityGroup",
  "updateScheduleAvailabilityGroup",
  "deleteScheduleAvailabilityGroup",
  "createScheduleAvailabilityException",
  "updateScheduleAvailabilityException",
  "deleteScheduleAvailabilityException",
];
/**
 * Five hours from 20:00 end at 1:00 on the next day, before the hour 4 at which the server's
 * settings let a day start.
 */
const evenings = { day: "MONDAY", from: "20:00", hours: 5, reason: "School", type: "PREFERRED" } as const;
/** A week in which the person can work on all days but Tuesday. */
const current = availabilityRecord(
  "current",
  "APPROVED",
  -390,
  DAYS_OF_THE_WEEK.filter((day) => day !== "TUESDAY").map((day) => ({ ...evenings, day })),
);
/**
 * Repeats at an interval of three weeks, and its end lies ahead, so replacing it also means ending
 * it.
 */
const exception = availabilityRecord("exception", "APPROVED", -3, [{ ...evenings, day: "FRIDAY" }], {
  intervalAmount: 3,
  endTimestamp: dayFromToday(30),
});

const [harbor, mill] = ["Harborside", "Old Mill"].map((name) => ({ id: toGlobalId("Location", name), name }));

/** What the server has by now. */
interface Present {
  /**
   * Both fields can be assigned, since the server reads them at each query. A test has to change
   * the object that it gave to `open`, not make a new one.
   */
  week: typeof current;
  exception: object;
}

/** Opens the overview, and records what the server is asked to change. `refuse` gives a reason against that. */
const open = async (
  person: typeof ana,
  refuse: (write: Write) => string | undefined = () => undefined,
  present: Present = { week: current, exception },
) => {
  const writes: Write[] = [];
  const asked: unknown[] = [];
  // Builds the answer to one mutation. The input goes into `writes` before `refuse` is asked, so
  // refused attempts count as well.
  const carryOut =
    (name: string) =>
    async ({ input }: { readonly input: Fields }) => {
      const { clientMutationId: _, mode: __, ...sent } = input;
      writes.push([name, sent]);
      const refusal = refuse([name, sent]);
      if (refusal) throw new Error(refusal);
      // Each write that isn't refused gets this answer, but the id matters after an exception is
      // created: a repeated attempt then updates `replacement`.
      return { scheduleAvailabilityException: { id: "replacement" } };
    };
  network.answer = graphQLServer({
    allScheduleAvailabilityGroups: ({ filter }: { readonly filter: Fields }) => {
      asked.push(filter.personId);
      return connectionOf(
        availabilityRecord("replaced", "APPROVED", -400, []),
        present.week,
        availabilityRecord("denied", "DENIED", 9, []),
      );
    },
    allScheduleAvailabilityExceptions: () => connectionOf(present.exception),
    allScheduleAvailabilities: connectionOf(),
    settings: { dayStartHour: 4, allowPreferred: true },
    person: { id: ben.id, schedulingLocations: [harbor, mill] },
    ...Object.fromEntries(WRITES.map((name) => [name, carryOut(name)])),
  });
  const screen = drawScreen(<Schedule />, {
    path: "/schedule/availability",
    answers: { people: [{ ...ben, isActive: true, roles: [{ id: "cook" }] }] },
  });
  screen.signIn(person);
  await expect.element(page.getByText("Weekly availability")).toBeVisible();
  return { writes, asked, screen };
};
/**
 * Matches part of a name as well, or a pattern, whereas `press` needs the whole name.
 */
const button = (name: string | RegExp) => page.getByRole("button", { name });
const press = (name: string) => page.getByRole("button", { name, exact: true }).click();
/** Waits until the step's title is the only one left, since the step before it slides away. */
const arriveAt = (title: string) =>
  expect
    .poll(() =>
      page
        .getByRole("heading", { level: 1 })
        .elements()
        .map((heading) => heading.textContent),
    )
    .toEqual([title]);
const day = (name: string) => page.getByRole("group", { name, exact: true });
const edit = async () => {
  await press("Availability menu");
  await page.getByRole("menuitem", { name: "Edit" }).click();
};

test("a new week goes from its first day to a manager, and nothing is lost on the way", async () => {
  let refusal: string | undefined = "Too many changes today";
  const { writes, screen } = await open(ben, () => refusal);
  // Of the approved weeks, only the latest is in effect.
  expect(button(/^Weekly availability/).elements()).toHaveLength(1);
  // With exceptions hidden there is nothing to choose, so the step for the kind of change is
  // skipped.
  screen.store.dispatch(setFeatureToggle("MOBILE_HIDE_AVAILABILITY_EXCEPTIONS", true));
  await expect.element(button(/Every 3 weeks/)).not.toBeInTheDocument();
  await press("Update availability");
  await arriveAt("Availability starts on");
  await press("Continue");
  await expect.element(page.getByText("Select date.")).toBeVisible();
  await press("Monday, March 16, 2026");
  await press("Continue");
  await arriveAt("Update available times");

  // Turns Monday off. Its reason, School, stays, so only Tuesday lacks one when the next press is
  // refused.
  await day("Mondays").getByRole("switch").click();
  await press("Continue");
  await expect.element(page.getByText("Reason required if not available all day.")).toBeVisible();
  await expect.element(day("Tuesdays").getByText("* Required")).toBeInViewport({ ratio: 1 });
  expect(await findFlaws(screen.place.ownerDocument.body)).toEqual([]);
  await press("Quick reason response - Other job");
  // The hours are still there after going back and forth.
  await press("Go back");
  await arriveAt("Availability starts on");
  await press("Continue");
  await arriveAt("Update available times");
  await expect.element(day("Mondays").getByText("Not available")).toBeVisible();
  await press("Continue");
  await arriveAt("Review availability");
  await expect.element(page.getByText("Shifts that you already have stay yours.")).toBeVisible();

  await press("Submit");
  await expect.element(page.getByText("Too many changes today")).toBeVisible();
  await expect.element(page.getByText("Review availability")).toBeVisible();
  // Keeps the working server, since the next line cuts the connection and the third attempt needs
  // it back.
  const { answer } = network;
  network.answer = () => Promise.reject(new TypeError("Failed to fetch"));
  await press("Submit");
  await expect.element(page.getByText(/^There was no answer/)).toBeVisible();
  network.answer = answer;
  refusal = undefined;
  await press("Submit");
  await expect.element(page.getByText(/^Availability submitted/)).toBeVisible();
  await expect.element(button("Update availability")).toBeVisible();
  const [name, input] = writes.at(-1)!;
  // Three presses give two writes: the refused one and the last. The failed fetch never reached
  // `carryOut`.
  expect([writes.length, name]).toEqual([2, "createScheduleAvailabilityGroup"]);
  expect(input).toMatchObject({ startTimestamp: dayFromToday(5) });
  const entries = input.scheduleAvailabilities as readonly Fields[];
  // Sunday comes first. Monday was switched off and keeps its reason, Tuesday had no hours and got
  // the quick reason, and the other four days are as before.
  expect(entries.map(({ type, reason }) => `${String(type)} ${String(reason)}`)).toEqual([
    "PREFERRED School",
    "UNAVAILABLE School",
    "UNAVAILABLE Other job",
    ...Array.from({ length: 4 }, () => "PREFERRED School"),
  ]);
});

/** Goes through the steps from the first day on. Of the present hours, only Tuesday's lack a reason. */
const goToReview = async () => {
  await arriveAt("Availability starts on");
  await press("Monday, March 16, 2026");
  await press("Continue");
  await arriveAt("Update available times");
  await press("Quick reason response - Other job");
  await press("Continue");
  await arriveAt("Review availability");
};

test("a new week is for those of somebody's locations that they choose, where there is a choice", async () => {
  flags.hasLocations = true;
  // Runs even if the test fails, so that the flag doesn't leak into the tests after it.
  onTestFinished(() => void (flags.hasLocations = false));
  const { writes, screen } = await open(ben);
  screen.store.dispatch(setFeatureToggle("MOBILE_HIDE_AVAILABILITY_EXCEPTIONS", true));
  await press("Update availability");
  await goToReview();
  await button(/All locations selected/).click();
  // Both locations are selected at first, so this click removes one and leaves a single id.
  await page.getByRole("checkbox", { name: "Old Mill" }).click();
  await press("Save");
  await press("Submit");
  await expect
    .poll(() => writes)
    .toMatchObject([
      ["createScheduleAvailabilityGroup", { allLocations: false, locationIds: [expect.any(String)] }],
    ]);
});

test("the present week is changed from another day on, in the server's own records", async () => {
  const { writes } = await open(ben);
  await button(/^Weekly availability/).click();
  await edit();
  await goToReview();
  await press("Submit");
  await expect.poll(() => writes).toHaveLength(1);
  const [[name, input]] = writes as [Write];
  expect([name, input.id, input.startTimestamp]).toEqual([
    "updateScheduleAvailabilityGroup",
    "current",
    dayFromToday(5),
  ]);
  // The entries keep the ids of the server's records, so that these are changed rather than added
  // anew.
  expect((input.scheduleAvailabilities as readonly Fields[]).map(({ id }) => id)).toContain(
    "current hours 0",
  );
  // For an edit `useLocationChoice` gives false in place of an input for locations.
  expect(input).not.toHaveProperty("locationIds");
});

test("who changes a week that another device has changed sees what it is by now, and may replace that", async () => {
  const present: Present = { week: current, exception };
  // Refuses as long as the seen times don't match the week that the server has at that moment.
  const { writes, screen } = await open(
    ben,
    ([, { seenTimes }]) => (isDeepEqual(seenTimes, getSeenWeek(present.week)) ? undefined : CHANGED),
    present,
  );
  await button(/^Weekly availability/).click();
  await edit();
  await goToReview();
  const lunch = { ...evenings, from: "11:00" };
  // Comes after the review step has been reached, so the first attempt still carries the old
  // times. The refusal makes `useSubmission` query again, and the second attempt carries those of
  // the new week, which match.
  present.week = availabilityRecord("current", "APPROVED", -390, [lunch]);
  await press("Submit");
  await expect.element(page.getByText(CHANGED)).toBeVisible();
  await expect.element(page.getByText("11:00 AM – 4:00 PM")).toBeInViewport();
  expect(await findFlaws(screen.place.ownerDocument.body)).toEqual([]);
  await press("Submit");
  await expect.element(page.getByText(/^Availability submitted/)).toBeVisible();
  expect(writes).toHaveLength(2);
});

test("an exception that another device has replaced isn't replaced once more", async () => {
  const present: Present = { week: current, exception };
  const { writes } = await open(ben, () => CHANGED, present);
  await button(/Every 3 weeks/).click();
  await edit();
  await press("Continue");
  await arriveAt("Set exception times");
  await press("Continue");
  await arriveAt("Review exception");
  // An end a minute ago counts as over, so `useSubmission` finds no newer item and keeps the times
  // that the flow came with.
  present.exception = { ...exception, endTimestamp: nowInSeconds() - 60 };
  await press("Submit");
  await expect.element(page.getByText("This availability is gone.")).toBeInViewport();
  await press("Submit");
  await expect.poll(() => writes).toHaveLength(2);
  // Nothing newer was taken over, so the second attempt claims to have seen no more than the
  // first.
  expect(writes[1]).toEqual(writes[0]);
});

test.each([
  ["also when the old one could not be ended at first", "3 weeks", 3, 12],
  ["and from today on where its weeks change", "other week", 2, 0],
])("an exception in force is replaced once, %s", async (_name, weeks, intervalAmount, start) => {
  let isBusy = true;
  // Only ending the old exception is refused. Creating the new one passes, as its input names the
  // old one in `replacedId` and not in `id`.
  const { writes } = await open(ben, ([, { id }]) => (isBusy && id === "exception" ? "Busy" : undefined));
  await button(/Every 3 weeks/).click();
  await edit();
  // Friday was the only day, so without it the step has nothing to go on with.
  await page.getByRole("checkbox", { name: "Friday" }).click();
  await press("Continue");
  await expect.element(page.getByText("Select days.")).toBeVisible();
  await page.getByRole("checkbox", { name: "Sunday" }).click();
  await page.getByRole("checkbox", { name: "Wednesday" }).click();
  await page.getByRole("radio", { name: weeks }).click();
  await press("Continue");
  await arriveAt("Set exception times");
  await press("Continue");
  await arriveAt("Review exception");
  await expect.element(page.getByText(/^Your approved exception ends/)).toBeVisible();
  await press("Submit");
  await expect.element(page.getByText("Busy")).toBeVisible();
  isBusy = false;
  await press("Submit");
  await expect.element(page.getByText(/^Availability submitted/)).toBeVisible();
  // The interval decides the start: 12 days from today if it stays at 3, today if it becomes 2.
  // The end is that of the old exception.
  const whole = { intervalAmount, startTimestamp: dayFromToday(start), endTimestamp: dayFromToday(30) };
  const ended = { id: "exception", endTimestamp: expect.any(Number) };
  // The first press creates the replacement and fails to end the old exception. The second must
  // not create another, so it updates `replacement` with the same content and then ends the old
  // one.
  expect(writes).toEqual([
    ["createScheduleAvailabilityException", expect.objectContaining({ ...whole, replacedId: "exception" })],
    ["updateScheduleAvailabilityException", ended],
    ["updateScheduleAvailabilityException", expect.objectContaining({ ...whole, id: "replacement" })],
    ["updateScheduleAvailabilityException", ended],
  ]);
});

test("a new exception waits for whoever was signed out, as soon as they have chosen its days", async () => {
  const { writes, screen } = await open(ben);
  // Signs somebody else in and waits until the step is gone, then signs the first person in again,
  // whose step has to come back.
  const comeBackTo = async (title: string) => {
    screen.signIn(ana);
    await expect.element(page.getByRole("heading", { name: title })).not.toBeInTheDocument();
    screen.signIn(ben);
    await arriveAt(title);
  };
  await press("Update availability");
  await page.getByRole("radio", { name: /^Exception/ }).click();
  await press("Continue");
  await arriveAt("Set exception frequency");
  await page.getByRole("checkbox", { name: "Sunday" }).click();
  await comeBackTo("Set exception frequency");
  await press("Continue");
  await arriveAt("Set exception times");
  await press("Continue");
  await arriveAt("Set start date");
  await press("Sunday, March 22, 2026");
  await press("Continue");
  await comeBackTo("Review exception");
  await press("Submit");
  await expect.poll(() => writes).toHaveLength(1);
  // Nobody chose an interval, so this is the preset one.
  expect(writes).toMatchObject([["createScheduleAvailabilityException", { intervalAmount: 2 }]]);
});

test("a manager sees and changes the hours of somebody else, until they are done", async () => {
  const { writes, asked, screen } = await open(manager);
  await button(/^Act as a different person/).click();
  await button("Ben Adler").click();
  await expect.element(page.getByText("Acting as")).toBeVisible();
  // The query has to switch from the manager to the other person; polling waits for it.
  await expect.poll(() => asked.at(-1)).toBe(ben.id);
  await arriveAt("Availability");
  expect(await findFlaws(screen.place.ownerDocument.body)).toEqual([]);
  await button(/^Weekly availability/)
    .last()
    .click();
  await press("Availability menu");
  await page.getByRole("menuitem", { name: "Delete" }).click();
  await press("Delete");
  // A deletion also carries the times that were seen, just as a change does.
  await expect
    .poll(() => writes)
    .toEqual([["deleteScheduleAvailabilityGroup", { id: "current", seenTimes: getSeenWeek(current) }]]);
  await expect.element(page.getByText("Acting as")).toBeVisible();
  // Deleting must not end the mode by itself; this press does.
  await press("Done");
  await expect.element(page.getByText("Acting as")).not.toBeInTheDocument();
});
