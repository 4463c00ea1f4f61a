/*
 * Draws the whole schedule in a browser, with a fake network and a clock that the tests drive, and
 * checks what people see and what the server is asked. The network looks into `answers` at each
 * request, so a test can change what the server says while a page is open. `open` has to come
 * first, since it sets the `screen` that the later steps use.
 */
import { beforeEach, expect, onTestFinished, test } from "vitest";
import { page } from "vitest/browser";
import { setTranslationTable } from "../../core/translator";
import { connectionOf } from "../../testing/answers";
import { driveClock } from "../../testing/clock";
import { findFlaws } from "../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../testing/network";
import { ana, ben } from "../../testing/people";
import { drawScreen, type TestScreen } from "../../testing/screen";
import { atHour, shiftAt } from "../../testing/shifts";
import { DASHBOARD_POLLING_INTERVAL_SECONDS } from "../constants";
import { EXTERNAL_ROOT_PATH, SCHEDULING_ROUTES } from "../paths";
import Schedule from "./Schedule";

const time = driveClock();
const network = fakeNetwork();
const manager = { ...ben, roles: [{ id: "lead", isSchedulingAdmin: true }] };
let answers: Record<string, unknown>;
let screen: TestScreen;

beforeEach(() => {
  answers = { scheduleShifts: [shiftAt(18, 26)] };
  network.answer = (request) => graphQLServer(answers)(request);
});

const open = (path: string = SCHEDULING_ROUTES.DASHBOARD, person: typeof ana = ana) => {
  screen = drawScreen(<Schedule />, { path: EXTERNAL_ROOT_PATH + path });
  screen.signIn(person);
};
const tab = (label: string) => page.getByRole("link", { name: `Navigate to ${label}` });
const greeting = page.getByText("Your next shift starts in 8 hours.");
const place = () => {
  const { pathname, search } = screen.store.history.location;
  return pathname.slice(EXTERNAL_ROOT_PATH.length) + search;
};
/**
 * Tells the dashboard's question from other requests by the name of its query.
 */
const countQuestions = () =>
  network.requests.filter(({ body }) => String(body.query).includes("BannerSection_online_Query")).length;

test("the dashboard asks anew while it is shown, and once when somebody comes back", async () => {
  open();
  await expect.element(greeting).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);
  expect(countQuestions()).toBe(1);
  await time.advance(DASHBOARD_POLLING_INTERVAL_SECONDS * 1000);
  await expect.poll(countQuestions).toBe(2);
  // Covers the dashboard for a whole interval. The 3 at the end are the first question, one after
  // the first interval and one on the return, so none came while it was covered.
  screen.store.history.push(EXTERNAL_ROOT_PATH + SCHEDULING_ROUTES.PICKUPS);
  await expect.element(greeting).not.toBeVisible();
  await time.advance(DASHBOARD_POLLING_INTERVAL_SECONDS * 1000);
  screen.store.history.goBack();
  await expect.element(greeting).toBeVisible();
  await expect.poll(countQuestions).toBe(3);
});

test("a server that doesn't answer is no free day", async () => {
  // The failure has to show as an error with a way to try again, since an empty dashboard would
  // look like a day without shifts.
  network.answer = () => new Response(null, { status: 500 });
  open();
  await expect.element(page.getByText("Unable to load the schedule.")).toBeVisible();
  network.answer = (request) => graphQLServer(answers)(request);
  await page.getByRole("button", { name: "Try again" }).click();
  await expect.element(greeting).toBeVisible();
});

test("only managers get to what others have asked for, and see that it waits", async () => {
  const waiting = { id: "1", scheduleAvailability: { id: "off", status: "PENDING_APPROVAL" } };
  answers.allScheduleEvents = connectionOf(waiting);
  // Ana has no manager's role, so this path leads her to the dashboard although a request waits.
  open(`${SCHEDULING_ROUTES.MANAGE_PICKUP}/1`);
  await expect.element(greeting).toBeVisible();
  await expect.element(tab("Dashboard")).toHaveAttribute("aria-current", "page");
  await expect.element(tab("Manage")).not.toBeInTheDocument();
  // The rest of the page is the screen's.
  expect(page.getByTestId("bottom-nav-bar").element().clientHeight).toBeLessThan(100);
  screen.signOut();
  // The routes depend on the role, so the schedule has others to offer once a manager signs in.
  screen.signIn(manager);
  await expect.element(greeting).not.toBeInTheDocument();
  screen.store.history.goUp(EXTERNAL_ROOT_PATH);
  await expect.element(tab("Manage, where requests wait")).toBeVisible();
});

test("the tabs have room for their names on a small phone, in any language", async () => {
  await page.viewport(320, 640);
  open(SCHEDULING_ROUTES.DASHBOARD, manager);
  // The table outlives this test, so putting it back is arranged before it changes, and happens
  // even if an expectation fails.
  onTestFinished(() => setTranslationTable("en", {}));
  setTranslationTable("es", { Availability: "Disponibilidad", Manage: "Administrar" });
  screen.store.history.push(EXTERNAL_ROOT_PATH + SCHEDULING_ROUTES.CALENDAR);
  // Widths measured before the fonts have loaded would be those of another font.
  await document.fonts.ready;
  for (const text of ["Disponibilidad", "Administrar"]) {
    await expect.element(page.getByText(text, { exact: true })).toBeVisible();
    // Text that doesn't fit has a `scrollWidth` above its `clientWidth`, for example 90 in a box
    // of 80.
    const { scrollWidth, clientWidth } = page.getByText(text, { exact: true }).element();
    expect(scrollWidth, text).toBeLessThanOrEqual(clientWidth);
  }
});

test("once more on the calendar leads to today, with the same groups", async () => {
  open(`${SCHEDULING_ROUTES.CALENDAR}?groupBy=name&dayTimestamp=1`);
  // A tap on the tab that is already open drops `dayTimestamp` and keeps `groupBy`. Coming from
  // another tab, as further below, the calendar opens without either.
  await tab("Calendar").click();
  expect(place()).toBe(`${SCHEDULING_ROUTES.CALENDAR}?groupBy=name`);
  await tab("Dashboard").click();
  await tab("Calendar").click();
  expect(place()).toBe(SCHEDULING_ROUTES.CALENDAR);
  screen.store.history.goBack();
  await expect.element(greeting).toBeVisible();
});

test("a request that comes while its page is open shows by itself, and at a tap on the tab", async () => {
  // Each call replaces all requests that wait, and the page learns of it with its next question to
  // the server.
  const askFor = (...people: readonly object[]) => {
    const events = people.map((person) => ({
      scheduleAvailabilityGroup: { status: "PENDING_APPROVAL", startTimestamp: atHour(24), person },
    }));
    answers.allScheduleEvents = { ...connectionOf(...events), pageInfo: { hasNextPage: false } };
  };
  askFor();
  open(SCHEDULING_ROUTES.MANAGE, manager);
  await expect.element(page.getByText("Nothing waits for you.")).toBeVisible();
  askFor(ana);
  await time.advance(DASHBOARD_POLLING_INTERVAL_SECONDS * 1000);
  await expect.element(page.getByRole("button", { name: /^Ana/ })).toBeVisible();
  // No interval is driven from here on, so it is the tap that has to bring Cai.
  askFor(ana, { ...ana, id: "cai", firstName: "Cai" });
  await tab("Manage, where requests wait").click();
  await expect.element(page.getByRole("button", { name: /^Cai/ })).toBeVisible();
});
