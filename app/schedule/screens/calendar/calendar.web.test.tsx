/*
 * Drives the calendar in a browser against a fake network and a clock set to Wednesday, Mar 11,
 * 2026. Before each test `answers` is filled anew, and the network answers from it; a test changes
 * it before `open`, or between two clicks, to change what the next read finds. `open` draws the
 * page at a URL and signs Ana in, and has to come before `rows` and `route`, which read the
 * `screen` that it sets. Results are read from the page's texts and from the route, and for the
 * drawers from the promise that `PromisePortal` returns.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { PromisePortal } from "../../../components";
import { onLocalDay } from "../../../core/time";
import { selectRouteLocation } from "../../../router";
import { connectionOf, failing, type Fields } from "../../../testing/answers";
import { driveClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { newFinger } from "../../../testing/fingers";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import { atHour, shiftAt } from "../../../testing/shifts";
import { rawToFormattedShift } from "../../model/shifts";
import { EXTERNAL_ROOT_PATH, getRecordPath, SCHEDULING_ROUTES } from "../../paths";
import CalendarViewContainer from "./CalendarViewContainer";
import { CalendarViewSelectDrawerWrapper } from "./CalendarViewSelectDrawerWrapper";
import { SelectedShiftDrawer } from "./SelectedShiftDrawer";

const time = driveClock();
const network = fakeNetwork();
let answers: Record<string, unknown>;
let screen: TestScreen;

const cook = { id: "cook", name: "Cook" };
/**
 * Ana's and Ben's shifts share one role, so that grouping by role puts them under the same
 * heading.
 */
const ofBen = { person: { ...ben, roles: [cook] }, role: cook };

beforeEach(() => {
  // Hours count from midnight of Mar 11, so the second published day, 4 * 24 hours on, is Sunday,
  // Mar 15. The shifts are Ben's at 5 AM and 12 PM, Ana's at 8 AM, and one at 5 PM that belongs to
  // nobody.
  answers = {
    allScheduleShifts: connectionOf(
      shiftAt(5, 9, { ...ofBen, id: "early" }),
      shiftAt(8, 16, { person: ana, role: cook, stations: [{ name: "Grill" }] }),
      shiftAt(12, 20, { ...ofBen, id: "late" }),
      shiftAt(17, 22, { person: null, role: { id: "host", name: "Host" } }),
    ),
    allScheduleDays: connectionOf({ dayTimestamp: atHour(0) }, { dayTimestamp: atHour(4 * 24) }),
  };
  // The server is built for each request, so an answer that a test replaces halfway counts from
  // the next request on. Setting it here also undoes the bare error responses that a test may have
  // left behind.
  network.answer = (request) => graphQLServer(answers)(request);
});

const button = (name: string | RegExp) => page.getByRole("button", { name });
const route = () => selectRouteLocation(screen.store.getState());
/** The texts on the page, from top to bottom. */
const rows = () =>
  Array.from(
    screen.place.querySelectorAll('h2:not([aria-live]), h3, [role="button"]:not([aria-pressed])'),
    ({ textContent }) => textContent,
  ).filter((text) => /\w/.test(text));

/**
 * Drags a finger sideways from x = 200, at half the height of the target: to the right for a
 * positive `way`, to the left for a negative one. The height is measured once, before the touch,
 * so the path stays level even if the target moves along.
 */
const swipe = async (target: Element, way: number) => {
  const { y, height } = target.getBoundingClientRect();
  const finger = newFinger();
  await finger.touch(200, y + height / 2);
  await finger.move(200 + way / 2, y + height / 2);
  await finger.move(200 + way, y + height / 2);
  await finger.lift();
};

/**
 * The viewport has the size of a phone. Answers that the first read should find must be in place
 * before this is called.
 */
const open = async (search = "") => {
  await page.viewport(390, 844);
  screen = drawScreen(<CalendarViewContainer />, {
    path: EXTERNAL_ROOT_PATH + SCHEDULING_ROUTES.CALENDAR + search,
  });
  screen.signIn({ ...ana, roles: [cook] });
};

test("a day has its shifts by time, by role and by person", async () => {
  await open();
  await expect.element(button(/8:00 AM/)).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);
  // Ben's shift from 5 to 9 AM is over and waits behind the toggle, while Ana's, from 8 AM to 4
  // PM, is still running and is listed. The days of the week have `aria-pressed`, which `rows`
  // leaves out.
  expect(rows()).toEqual([
    "show completed shifts",
    expect.stringContaining("8:00 AM"),
    expect.stringContaining("12:00 PM"),
    expect.stringContaining("5:00 PM"),
  ]);
  // The line for the current time belongs between the shift that runs and the next one, so it ends
  // less than 12 pixels above the card of 12 PM.
  const line = page.getByTestId("current-time").element().getBoundingClientRect();
  const next = button(/12:00 PM/)
    .element()
    .getBoundingClientRect();
  expect(next.top - line.bottom).toBeLessThan(12);

  await button("show completed shifts").click();
  await expect.element(button(/5:00 AM/)).toBeVisible();
  await button("Role").click();
  // Within a role, shifts without a station come last under "No station", but a role that has no
  // stations at all, like Host, gets no such heading. Polling gives the page time to regroup after
  // the click.
  await expect
    .poll(rows)
    .toEqual([
      "Cook",
      "Grill",
      expect.stringContaining("Ana Ruiz"),
      "No station",
      expect.stringContaining("5:00 AM"),
      expect.stringContaining("12:00 PM"),
      "Host",
      expect.stringContaining("Not assigned"),
    ]);
  await button("Person").click();
  // Ana comes before Ben although his first shift begins earlier, so people are not ordered by
  // time. Shifts of nobody close the list.
  await expect
    .poll(rows)
    .toEqual([
      "Ana Ruiz",
      expect.stringContaining("8:00 AM"),
      "Ben Adler",
      expect.stringContaining("5:00 AM"),
      expect.stringContaining("12:00 PM"),
      "Not assigned",
      expect.stringContaining("5:00 PM"),
    ]);

  await button(/12:00 PM/).click();
  // The path holds "family of late" and not the shift's own id, "late". The day is added to the
  // search on the way to the details, next to the grouping.
  expect(route()).toMatchObject({
    pathname: EXTERNAL_ROOT_PATH + getRecordPath(SCHEDULING_ROUTES.DASHBOARD_SHIFT_DETAILS, "family of late"),
    search: `?dayTimestamp=${atHour(0)}&groupBy=name`,
  });
  screen.store.history.goBack();
  // The grouping lives in the URL, so going back finds it again.
  expect(route().search).toBe("?groupBy=name");
});

test("a shift whose owner was deleted says so", async () => {
  answers.allScheduleShifts = connectionOf(
    shiftAt(12, 20, { ...ofBen, person: { ...ben, isActive: false } }),
  );
  await open();
  await expect.element(button(/Ben Adler.*Ben no longer works here\./)).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);
});

test("the month above a week is that of the chosen day", async () => {
  // The week of Friday, Jan 2 begins in December, so one week can show both months, and the
  // heading has to follow the pressed day rather than the first day of the week.
  await open(`?dayTimestamp=${onLocalDay("2026-01-02").unix()}`);
  await expect.element(button("Friday, Jan 2, 2026")).toHaveAttribute("aria-pressed", "true");
  await expect.element(page.getByRole("heading", { name: "January 2026" })).toBeVisible();
  await button("Wednesday, Dec 31, 2025").click();
  await expect.element(page.getByRole("heading", { name: "December 2025" })).toBeVisible();
});

test("the week leads to other days, up to the last one that is published", async () => {
  const asked: Fields[] = [];
  const shifts = answers.allScheduleShifts;
  // Notes the filter of each read and answers with the same shifts for whatever day is asked.
  answers.allScheduleShifts = ({ filter }: { readonly filter: Fields }) => (asked.push(filter), shifts);
  await open();
  await expect.element(button(/8:00 AM/)).toBeVisible();
  await button("Friday, Mar 13, 2026").click();
  await expect.element(button("Friday, Mar 13, 2026")).toHaveAttribute("aria-pressed", "true");
  // Friday, Mar 13 begins 48 hours after the clock's midnight and ends at 72. The second less is
  // the one that `getDayVariables` takes off.
  await expect
    .poll(() => asked.at(-1))
    .toMatchObject({ startingAfterTimestamp: atHour(48) - 1, startingBeforeTimestamp: atHour(72) });

  const takeFinger = vi.fn();
  // `pointercancel` bubbles, so a listener on the document hears of it wherever the finger is.
  document.addEventListener("pointercancel", takeFinger);
  await swipe(button("Friday, Mar 13, 2026").element(), 80);
  await expect.element(button("Friday, Mar 6, 2026")).toBeVisible();
  await swipe(button("Friday, Mar 6, 2026").element(), -80);
  await expect.element(button("Friday, Mar 13, 2026")).toBeVisible();
  // A browser that takes the finger goes back to the page before.
  expect(takeFinger).not.toHaveBeenCalled();
  // The shifts follow: the same weekday, or the last day that is published.
  await button("Next week").click();
  // From Friday, Mar 13 the same weekday would be Mar 20, which lies past the last published day,
  // so Sunday, Mar 15 is chosen instead.
  await expect.element(button("Sunday, Mar 15, 2026")).toHaveAttribute("aria-pressed", "true");
  await button("Monday, Mar 16, 2026").click();
  await expect.element(page.getByText(/^Weeks after Mar 15 are still being finalized/)).toBeVisible();
  // Pressing Monday, which is not published, explains why and leaves the route on Sunday, 96 hours
  // on.
  expect(route().search).toBe(`?dayTimestamp=${atHour(96)}`);
  await button("Previous week").click();
  // Here the same weekday is published, so Sunday, Mar 15 leads to Sunday, Mar 8.
  await expect.element(button("Sunday, Mar 8, 2026")).toHaveAttribute("aria-pressed", "true");
  await button("Today").click();
  await expect.element(button("Wednesday, Mar 11, 2026")).toHaveAttribute("aria-pressed", "true");
  // The clock takes milliseconds and `atHour` gives seconds. Hour 30 is 6 AM on Thursday, and the
  // page notices the new day when its visibility changes.
  time.set(atHour(30) * 1000);
  document.dispatchEvent(new Event("visibilitychange"));
  await expect.element(button("Thursday, Mar 12, 2026")).toHaveAttribute("aria-pressed", "true");
});

test("who works since yesterday evening is on today's page, and on no other", async () => {
  const shifts = [
    shiftAt(-4, 2, { ...ofBen, id: "over" }),
    shiftAt(-3, 11, { ...ofBen, id: "night" }),
    shiftAt(12, 20),
  ];
  // Applies the filter as the server would, with strict bounds. A bound that is not sent counts as
  // 0 and lets everything through, which matters because `getDayVariables` sends either a start or
  // an end as the lower one.
  answers.allScheduleShifts = ({ filter }: { readonly filter: Fields }) =>
    connectionOf(
      ...shifts.filter(
        ({ startTimestamp, endTimestamp }) =>
          startTimestamp! > Number(filter.startingAfterTimestamp ?? 0) &&
          startTimestamp! < Number(filter.startingBeforeTimestamp) &&
          endTimestamp! > Number(filter.endingAfterTimestamp ?? 0),
      ),
    );
  await open();
  await expect.element(button(/12:00 PM/)).toBeVisible();
  // The shift from 9 PM to 11 AM is still running and is shown. The one that ended at 2 AM is
  // missing, and so is a toggle for completed shifts.
  expect(rows()).toEqual([expect.stringContaining("9:00 PM"), expect.stringContaining("12:00 PM")]);
  await button("Thursday, Mar 12, 2026").click();
  await expect.element(page.getByText("There are no shifts for this day.")).toBeVisible();
});

test("a day that could not be read never looks empty", async () => {
  const shifts = answers.allScheduleShifts;
  // Three outcomes must look different: a failed read, a day that is truly empty, and a day with
  // shifts.
  answers.allScheduleShifts = failing("No");
  await open();
  await expect.element(page.getByText(/^Unable to display the shifts for this day/)).toBeVisible();
  answers.allScheduleShifts = connectionOf();
  await button("Retry button").click();
  await expect.element(page.getByText("There are no shifts for this day.")).toBeVisible();
  answers.allScheduleShifts = shifts;
  await button("Refresh").click();
  await expect.element(button(/8:00 AM/)).toBeVisible();
  // With shifts on screen a failed refresh only raises a message, and the shifts stay.
  network.answer = async () => new Response(null, { status: 500 });
  await button("Refresh").click();
  await expect.element(page.getByText("The calendar could not be refreshed.")).toBeVisible();
  await expect.element(button(/8:00 AM/)).toBeVisible();
  // Thursday has no shifts on screen to fall back on, so the failure takes the page, and a 502
  // reads as being offline.
  network.answer = async () => new Response(null, { status: 502 });
  await button("Thursday, Mar 12, 2026").click();
  await expect.element(page.getByRole("heading", { name: "You're offline" })).toBeVisible();
});

test("a coworker's shift is taken for a trade, or says why it can't be had", async () => {
  // Ana offers her shift of Thursday, 8 AM to 12 PM, which is 32 to 36 hours on.
  const mine = shiftAt(32, 36, { person: ana, role: cook });
  answers.allScheduleEvents = connectionOf({ id: "event", scheduleShift: mine });
  await open();
  // Not awaited yet, because the promise settles only once a shift is chosen in the drawer.
  const answer = PromisePortal.showPortalAsync(CalendarViewSelectDrawerWrapper, {
    mySelectedShift: rawToFormattedShift(mine, ana.id),
    title: "Select a shift to trade...",
  });
  // Searches go through the drawer, since the calendar behind it has buttons with the same names.
  const drawer = page.getByRole("dialog", { name: "Select a shift to trade..." });
  await drawer.getByRole("button", { name: "show completed shifts" }).click();
  await drawer.getByRole("button", { name: /5:00 AM/ }).click();
  await expect.element(page.getByText("This shift has already begun.")).toBeVisible();
  // The 8 AM shift is Ana's own, so it is not offered to her.
  await expect.element(drawer.getByRole("button", { name: /8:00 AM/ })).not.toBeInTheDocument();
  await drawer.getByRole("button", { name: /12:00 PM/ }).click();
  expect(await answer).toMatchObject({ data: { selectedShift: { id: "late" } } });
});

test.each([
  ["Remove from request", true],
  ["Close", false],
])("a chosen shift leaves its request at '%s': %s", async (name, shouldRemoveShift) => {
  await open();
  const shift = rawToFormattedShift(shiftAt(12, 20, ofBen), ana.id);
  const answer = PromisePortal.showPortalAsync(SelectedShiftDrawer, { shift });
  await page.getByRole("dialog").getByRole("button", { name }).click();
  // Both buttons count as an answer, so `cancelled` is false either way and the flag alone tells
  // them apart.
  expect(await answer).toEqual({ cancelled: false, data: { shouldRemoveShift } });
});
