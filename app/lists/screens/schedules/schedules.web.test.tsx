/*
 * Plays through the schedule screens in a real browser, against a fake GraphQL server that keeps
 * its schedules in a map. `open` starts each test: it installs the server, draws the screen and
 * signs in an admin. It returns `writes`, the inputs of the mutations in order, and `schedules`,
 * the server's state, which a test can change behind the screen's back. Tests act through roles
 * and visible names, then compare `writes` with inputs built by the helpers. Clock and network are
 * shared, and `open` replaces the network's answer.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { MONTHS, WEEKS_IN_MONTH } from "../../../core/time/calendar";
import { failing, type Fields } from "../../../testing/answers";
import { driveClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, asManager, ben } from "../../../testing/people";
import { drawScreen } from "../../../testing/screen";
import ListTemplatesRouter from "../settings/ListTemplatesRouter";

/**
 * The first test expects a plan for 10 AM on Wednesdays without choosing either, so it depends on
 * the moment at which this clock starts.
 */
const time = driveClock();
const network = fakeNetwork();
const admin = asManager(ana);

const timeAt = (hour: number) => ({
  id: `at ${hour}`,
  isActive: true,
  hour,
  minute: 0,
  timeToComplete: null,
  timeToExpire: null,
});
/** The web portal can make such a schedule. */
const firstMonday = {
  daysOfTheWeek: { days: ["MONDAY"], weeksInMonth: ["WEEK_1"] },
  daysOfTheMonth: null,
  interval: null,
};
/**
 * Has a location, which lets it be edited; the last test takes the location away. The first Monday
 * and MAY can't be chosen in the form, so a save that rebuilt them would show up in `writes`.
 */
const group = {
  id: "group",
  isActive: true,
  location: { id: "here" },
  displayTimes: [timeAt(6), timeAt(12), timeAt(18)],
  daysToRepeat: firstMonday,
  monthsToRepeat: ["MAY"],
};

/**
 * The input is recorded without `mode` and `clientMutationId`, so tests can compare it exactly.
 */
type Write = readonly [name: string, input: Fields];

/**
 * Opens the screen with a server that keeps schedules, and gives what was written there. The server calls `before`
 * first.
 */
const open = (planned: readonly (Fields & { readonly id: string })[], before: () => unknown = () => {}) => {
  // Its length also goes into the ids of new schedules and times, which makes them differ from
  // write to write.
  const writes: Write[] = [];
  const carryOut =
    (name: string, answer: (input: Fields) => object) =>
    async ({ input }: { readonly input: Fields }) => {
      const { clientMutationId: _, mode: __, ...sent } = input;
      // Recorded before `before` is awaited, so a try that fails or is held up counts as well.
      writes.push([name, sent]);
      await before();
      return answer(sent);
    };
  // A map keeps the order of insertion, and setting a known id again leaves its place unchanged.
  // Rows therefore don't jump after an update.
  const schedules = new Map<unknown, object>(planned.map((schedule) => [schedule.id, schedule]));
  // Stores an input the way the server would answer it. Times get new ids with each write: the
  // second write to "group" gives "group time 2 0" for its first time. Code that looked for a time
  // by its old id would find nothing.
  const keep = (id: unknown, input: Fields) => {
    const displayTimes = (input.displayTimes as readonly object[]).map((time, at) => ({
      ...timeAt(0),
      ...time,
      id: `${String(id)} time ${writes.length} ${at}`,
    }));
    // The order of the spreads matters: `group` fills what an input lacks, such as `isActive` and
    // `location`, and the completed times replace the bare ones of the input.
    const listSchedule = { ...group, ...input, id, displayTimes };
    schedules.set(id, listSchedule);
    return { listSchedule };
  };
  // The template is put together from the map for each query, so a change to `schedules` is seen
  // at the next load.
  network.answer = graphQLServer({
    listTemplate: () => ({ id: "opening", title: "Opening", listSchedules: [...schedules.values()] }),
    createListSchedule: carryOut("create", (input) => keep(`new ${writes.length}`, input)),
    updateListSchedule: carryOut("update", (input) => keep(input.listScheduleId, input)),
    deleteListSchedule: carryOut("delete", ({ id }) => {
      schedules.delete(id);
      return { listScheduleId: id };
    }),
  });
  const screen = drawScreen(<ListTemplatesRouter />, { path: "/settings/list/templates/opening" });
  screen.signIn(admin);
  return { screen, writes, schedules };
};
const button = (name: string | RegExp) => page.getByRole("button", { name });
/**
 * Tied to the start of the name but open at its end: "12 PM" also finds "12 PM, on Mon", while "1
 * PM" doesn't find "11 PM".
 */
const row = (text: string) => button(new RegExp(`^Opening ${text}`));
/**
 * Hours have to be given in rising order, as replaceTime sorts the times it writes.
 */
const written = (...hours: readonly number[]) => ({
  displayTimes: hours.map((hour) => ({ hour, minute: 0, timeToComplete: null, timeToExpire: null })),
  daysToRepeat: firstMonday,
  monthsToRepeat: ["MAY"],
});
const changedTo = (...hours: readonly number[]) => [
  "update",
  { listScheduleId: "group", ...written(...hours) },
];
/** Opens the time at noon and makes it later. */
const moveNoon = async (hours: number) => {
  await row("12 PM").click();
  await button(/^Display at/).click();
  // Each tap adds one hour and is awaited before the next, so 2 ends at 14:00.
  for (let hour = 0; hour < hours; hour += 1) await button("Hour: later").click();
  await button("SAVE CHANGES").click();
};

// Plans a schedule from nothing: a refused save, a cleared expiry, chosen days, and then one
// create with the complete input.
test("a first schedule is planned", async () => {
  const { writes, screen } = open([]);
  await button("Schedule lists").click();
  await expect.element(page.getByText("within 8 Hours")).toBeVisible();
  await button(/^Expires/).click();
  const number = page.getByRole("spinbutton", { name: "Number" });
  await expect.element(number).toBeVisible();
  number.element().focus();
  await userEvent.keyboard("{PageUp}");
  // This save is stopped by a message. That it sends nothing shows at the end, where `writes`
  // holds a single create.
  await button("SAVE").click();
  await expect.element(page.getByText(/would expire before it is due/)).toBeVisible();
  await button("Clear Expires").click();
  await button(/^Repeat/).click();
  // Switching to Weekly selects today, a Wednesday, so one tap on Friday gives both days.
  await page.getByRole("radio", { name: "Weekly" }).click();
  await button("Friday").click();
  await button("DONE").click();
  await expect.element(page.getByText("Weekly on Wed, Fri")).toBeVisible();
  expect(await findFlaws(screen.place.ownerDocument.body)).toEqual([]);
  await button("SAVE").click();
  await expect.element(row("10 AM, on Wed, Fri")).toBeVisible();
  // "8 Hours" is sent as a time of 8 with the unit HOUR, and the cleared expiry as null. Months
  // weren't asked for, so the default MONTHS goes along.
  expect(writes).toEqual([
    [
      "create",
      {
        listTemplateId: "opening",
        displayTimes: [
          { hour: 10, minute: 0, timeToComplete: { time: 8, unit: "HOUR" }, timeToExpire: null },
        ],
        daysToRepeat: {
          daysOfTheWeek: { days: ["WEDNESDAY", "FRIDAY"], weeksInMonth: WEEKS_IN_MONTH },
          daysOfTheMonth: null,
          interval: null,
        },
        monthsToRepeat: MONTHS,
      },
    ],
  ]);
});

test("a changed time leaves its days and the other times alone, however often that fails", async () => {
  // While true, `before` makes the server fail after the write was recorded. Set to false, it lets
  // the next try through.
  let isBusy = true;
  const { writes } = open([group], () => isBusy && failing("Too many requests")());
  await row("12 PM").click();
  await expect.element(button("Due Never")).toBeVisible();
  // An unchanged plan offers no save, and closing it asks nothing.
  await expect.element(button("SAVE CHANGES")).not.toBeInTheDocument();
  await button("Close").click();
  await moveNoon(1);
  await expect.element(page.getByText("The schedule could not be saved.")).toBeVisible();
  isBusy = false;
  await button("Try again").click();
  await expect.element(row("1 PM")).toBeVisible();
  // The failed try and its repeat carry the same input: noon moved to 13, with 6, 18 and the first
  // Monday untouched.
  expect(writes).toEqual([changedTo(6, 13, 18), changedTo(6, 13, 18)]);
  await expect.element(row("6 AM")).toBeVisible();
  await expect.element(row("12 PM")).not.toBeInTheDocument();
});

// Neither row types AM or PM; the picker has to settle that. The digits run on from the hour into
// the minute, so "1230" becomes 12:30, and coming from 11 PM it means just after midnight, not
// noon.
test.each([
  ["12 AM", "700", "7 AM", 0],
  ["11 PM", "1230", "12:30 AM", 23],
])("a list of %s for which somebody types %s appears at %s", async (before, typed, after, hour) => {
  open([{ ...group, displayTimes: [timeAt(hour)] }]);
  await row(before).click();
  await button(/^Display at/).click();
  await page.getByRole("textbox", { name: "Hour" }).click();
  await userEvent.keyboard(typed);
  await button("SAVE CHANGES").click();
  await expect.element(row(after)).toBeVisible();
});

test("one of several times gets other days in one request", async () => {
  const { writes } = open([group]);
  await row("12 PM").click();
  await button(/^Repeat/).click();
  // The first Monday is shown as Weekly on Monday, so this tap makes it Monday and Friday.
  await button("Friday").click();
  await button("DONE").click();
  await button("SAVE CHANGES").click();
  await expect.element(row("12 PM, on Mon, Fri")).toBeVisible();
  await expect.element(row("6 PM, on Mon")).toBeVisible();
  const daysToRepeat = {
    ...firstMonday,
    daysOfTheWeek: { days: ["MONDAY", "FRIDAY"], weeksInMonth: WEEKS_IN_MONTH },
  };
  // The remaining 6 and 18 keep the first Monday of the month, while noon leaves for a new
  // schedule that holds in all weeks.
  expect(writes).toEqual([
    changedTo(6, 18),
    ["create", { listTemplateId: "opening", ...written(12), daysToRepeat }],
  ]);
  // Two writes but one request: both mutations travel in the same document.
  expect(network.requests.filter(({ body }) => String(body.query).startsWith("mutation"))).toHaveLength(1);
});

test("what somebody else has changed since is kept beside a change, and not undone by it", async () => {
  const { writes, schedules } = open([group]);
  // Waits until the screen has loaded the old times. Otherwise the change on the next line would
  // already be part of what it shows.
  await expect.element(row("12 PM")).toBeVisible();
  // Somebody else turns 6, 12 and 18 into 7 and 12. Moving noon must then write 7 and 13, and not
  // bring back 6 or 18.
  schedules.set("group", { ...group, displayTimes: [timeAt(7), timeAt(12)] });
  await moveNoon(1);
  await expect.element(row("1 PM")).toBeVisible();
  expect(writes).toEqual([changedTo(7, 13)]);

  // Now the time itself is changed, 13 to 11, while the screen still shows 1 PM. The deletion
  // finds no match, so a message appears and `writes` stays at one.
  schedules.set("group", { ...group, displayTimes: [timeAt(7), timeAt(11)] });
  await row("1 PM").click();
  await button("More options").click();
  await button("Delete").click();
  await button("Delete").click();
  await expect.element(page.getByText(/^Somebody else has changed this schedule/)).toBeVisible();
  await button("Close").click();
  await expect.element(row("11 AM")).toBeVisible();
  expect(writes).toHaveLength(1);
});

test("a save that the line holds up does not win over a later one", async () => {
  // Holds back the server's answers until the test resolves it. The first save is recorded but
  // stays unanswered while its form is closed and a second one is made.
  const line = Promise.withResolvers<void>();
  const { writes } = open([group], () => line.promise);
  await moveNoon(1);
  await button("Close").click();
  await button("Discard").click();
  await moveNoon(2);
  line.resolve();
  await expect.element(row("2 PM")).toBeVisible();
  // The second write replaces 13 by 14 instead of adding to it. By then noon is gone from the
  // server, and the time is found through the plan that the first save sent.
  expect(writes).toEqual([changedTo(6, 13, 18), changedTo(6, 14, 18)]);
});

test("chosen days outlive a wrong tap and the session of their admin, who saves them only as one", async () => {
  const { writes, screen } = open([group]);
  await row("12 PM").click();
  await button(/^Repeat/).click();
  await button("Friday").click();
  // DONE hasn't been tapped at this point, yet the choice of Friday has to be there when the form
  // comes back.
  const days = page.getByText("Weekly on Mon, Fri");
  screen.signOut();
  await time.advance(1);
  // Another person must not see the draft that was left open.
  screen.signIn(ben);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // Signed in without `asManager` this time: the draft returns to its owner, but saving it is
  // refused and nothing is written.
  screen.signIn(ana);
  await expect.element(days).toBeVisible();
  await expect.element(button("DONE")).not.toBeInTheDocument();
  await button("Close").click();
  await button("Keep editing").click();
  await button("SAVE CHANGES").click();
  await expect.element(page.getByText(/^Only device admins/)).toBeVisible();
  expect(writes).toEqual([]);
});

test("one of two times is deleted, after a second question", async () => {
  const { writes } = open([{ ...group, displayTimes: [timeAt(6), timeAt(12)] }]);
  await row("6 AM").click();
  await button("More options").click();
  await button("Delete").click();
  await expect
    .element(page.getByText("A Opening list will no longer be displayed Weekly on Mon at 6:00 AM"))
    .toHaveFocus();
  await button("Delete").click();
  await expect.element(row("6 AM")).not.toBeInTheDocument();
  await expect.element(row("12 PM")).toBeVisible();
  // Deleting one of two times is an update that leaves 12, not a deletion of the schedule.
  expect(writes).toEqual([changedTo(12)]);
});

// Without a location the schedule belongs to the company: its times are shown as plain text and
// not as buttons, and there is no way to add one.
test("what the company has planned only shows", async () => {
  const { screen } = open([{ ...group, location: null }]);
  await expect.element(page.getByText("Schedule is set by the list owner.")).toBeVisible();
  await expect.element(page.getByText("6 AM, on Mon")).toBeVisible();
  await expect.element(row("6 AM")).not.toBeInTheDocument();
  expect(await findFlaws(screen.place)).toEqual([]);
  await expect.element(button("Schedule lists")).not.toBeInTheDocument();
});
