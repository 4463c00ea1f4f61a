/*
 * Checks how the dashboard's sections behave over time: polling, failures, leaving and coming
 * back, and midnight. Before each test a fresh dashboard is drawn, with seven offers and one
 * request on the fake server. Tests change what the server knows by assigning `offers`, and how it
 * behaves by replacing `network.answer`. `askedTimes` then tells from the recorded requests when
 * pickups were asked for.
 */
import { beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { connectionOf } from "../../../testing/answers";
import { driveClock } from "../../../testing/clock";
import { deferred } from "../../../testing/deferred";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import { atHour, shiftAt } from "../../../testing/shifts";
import { DASHBOARD_POLLING_INTERVAL_SECONDS } from "../../constants";
import { EXTERNAL_ROOT_PATH, SCHEDULING_ROUTES } from "../../paths";
import Schedule from "../Schedule";
import { PickupsSection } from "./PickupsSection";

const time = driveClock();
const network = fakeNetwork();
const cook = { id: "cook", name: "Cook" };
/**
 * Day 1 is tomorrow: offer(1) runs from hour 33 to 41, 9 AM to 5 PM.
 */
const offer = (day: number) => ({
  scheduleShift: shiftAt(24 * day + 9, 24 * day + 17, { person: ben, isReleased: true }),
});
/**
 * Ben offers his shift at 32 for Ana's at 56. The update at 7 is two and a half hours old when the
 * tests begin at 9:30, which the card shows as "2h".
 */
const request = (id: string) => ({
  type: "SHIFT_TRADE_SWAP",
  updateTimestamp: atHour(7),
  scheduleShiftTrade: {
    id,
    status: "PENDING_ACCEPTANCE",
    originalShiftOwner: ben,
    requestedShiftOwner: ana,
    scheduleShift: shiftAt(32, 40, { person: ben }),
    requestedShift: shiftAt(56, 64),
  },
});

/**
 * Read at the moment of each request, so an assignment in a test counts from the next query on.
 */
let offers: readonly object[];
let requests: readonly object[];
let screen: TestScreen;

const answer = graphQLServer({
  scheduleShifts: [],
  person: { ...ana, roles: [cook] },
  allScheduleShifts: connectionOf(),
  // Pickups and recent activity ask for the same field. Only the query for pickups has a
  // `requestType` in its filter, and that tells them apart.
  allScheduleEvents: ({ filter }: { readonly filter: { readonly requestType?: unknown } }) =>
    connectionOf(...(filter.requestType ? offers : requests)),
});

beforeEach(() => {
  // One more than the section shows, so that its limit is put to the test.
  offers = [1, 2, 3, 4, 5, 6, 7].map(offer);
  requests = [request("1")];
  network.answer = answer;
  screen = drawScreen(<Schedule />, { path: EXTERNAL_ROOT_PATH + SCHEDULING_ROUTES.DASHBOARD });
  screen.signIn();
});

const button = (name: string | RegExp) => page.getByRole("button", { name });
/**
 * A locator looks the cards up at each use, so one constant serves all tests.
 */
const cards = button(/You can pick it up/);
const poll = () => time.advance(DASHBOARD_POLLING_INTERVAL_SECONDS * 1000);
const path = () => decodeURI(screen.store.history.location.pathname.slice(EXTERNAL_ROOT_PATH.length));
/** The start time in each query for pickups. */
const askedTimes = () =>
  network.requests.flatMap(({ body }) => {
    const { scheduleEventsFilter: filter } = body.variables as {
      scheduleEventsFilter?: { requestType?: unknown; startTimestamp: number };
    };
    // flatMap drops the empty arrays of other queries, which leaves one number for each query for
    // pickups, in the order they were sent.
    return filter?.requestType ? filter.startTimestamp : [];
  });

test("shows the first of what can be picked up, and of what has changed", async () => {
  await expect.element(cards.first()).toBeVisible();
  expect(cards.all()).toHaveLength(6);
  await expect.element(button("Trade request details")).toHaveAccessibleDescription("Ready for you 2h");
  await expect.element(page.getByText(/as you continue making requests/)).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);

  await cards.first().click();
  expect(path()).toBe("/shift/family of 33-41");
  screen.store.history.goBack();
  await button("Trade request details").click();
  expect(path()).toBe("/shift/family of 56-64");
});

test("cards stay while the server is asked again, also when it fails", async () => {
  await expect.element(cards.first()).toBeVisible();
  // Never settles, so the next check sees the screen while the answer is still awaited.
  network.answer = () => new Promise(() => {});
  await poll();
  await expect.poll(askedTimes).toEqual([atHour(9.5), atHour(9.5) + DASHBOARD_POLLING_INTERVAL_SECONDS]);
  expect(cards.all()).toHaveLength(6);
  network.answer = () => new Response(null, { status: 500 });
  await poll();
  await expect.poll(askedTimes).toHaveLength(3);
  // The request has only been sent by now. This gives its failure time to reach the screen before
  // the cards are counted.
  await time.advance(1000);
  expect(cards.all()).toHaveLength(6);

  network.answer = answer;
  // A single offer, so that the drop from six cards to one proves that a good answer replaces the
  // kept one.
  offers = [offer(1)];
  await poll();
  await expect.poll(() => cards.all()).toHaveLength(1);
});

test("whoever comes back is answered once, for the time at which they do", async () => {
  await expect.element(cards.first()).toBeVisible();
  screen.store.history.push(EXTERNAL_ROOT_PATH + SCHEDULING_ROUTES.SCHEDULE);
  await expect.element(cards.first()).not.toBeInTheDocument();
  // Nobody looks at the dashboard during this interval, so it must send nothing. The two times
  // expected below are those of the first visit and of the return.
  await poll();
  screen.store.history.goBack();
  await expect.element(cards.first()).toBeVisible();
  await expect.poll(askedTimes).toEqual([atHour(9.5), atHour(9.5) + DASHBOARD_POLLING_INTERVAL_SECONDS]);
});

test("a server that doesn't answer is not taken for one that has nothing", async () => {
  // The section is drawn alone here, so that the retry button can only be its own.
  screen.close();
  network.answer = () => new Response(null, { status: 500 });
  drawScreen(<PickupsSection />).signIn();
  await expect.element(page.getByText("Unable to load Pickups.")).toBeVisible();
  // After the retry the server answers with nothing, which must read differently from the failure
  // before.
  offers = [];
  network.answer = answer;
  await button("Retry button").click();
  await expect.element(button("View pickups")).toHaveAccessibleDescription(/No shifts to pick up/);
});

const comeBack = () => document.dispatchEvent(new Event("visibilitychange"));
// Hour 30 is 6 AM on the next day, when the first offer, at hour 33, changes from "Tomorrow" to
// "Today". At 12 it is still tomorrow's.
test.for([
  ["whoever comes back on the same day", 12, "Tomorrow", comeBack],
  ["whoever comes back on the next day", 30, "Today", comeBack],
  ["a screen that stays on over midnight", 30, "Today", () => time.advance(10_000)],
] as const)("%s sees what is next without waiting", async ([, hour, day, act]) => {
  await expect.element(cards.first()).toBeVisible();
  time.set(atHour(hour) * 1000);
  // The day is right before the server has answered.
  network.answer = () => new Promise(() => {});
  await act();
  await expect.poll(askedTimes).toEqual([atHour(9.5), atHour(hour)]);
  await expect.element(cards.first().getByText(day)).toBeVisible();
});

test("who comes back again and again while the line stalls doesn't fill it with requests", async () => {
  await expect.element(cards.first()).toBeVisible();
  const line = deferred<void>();
  // Holds each answer back until the line is resolved, so all nine returns happen while one
  // request is under way.
  network.answer = (request) => line.promise.then(() => answer(request));
  offers = [offer(1)];
  for (let times = 0; times < 9; times++) comeBack();
  // The first query and a single one for the nine returns.
  await expect.poll(askedTimes).toHaveLength(2);
  line.resolve();
  await expect.poll(() => cards.all()).toHaveLength(1);
  // Once more at most, since the first answer may be from before the last return.
  expect(askedTimes().length).toBeLessThan(4);
});
