/*
 * Drives the whole dashboard route in a browser against a faked network and clock. Each test calls
 * `draw` with the answers that matter to it, then reads the page by roles and text as a person
 * would. Answers can be replaced later with `answerWith`, and a step of the clock makes the screen
 * ask for them.
 */
import { beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { connectionOf, type Fields } from "../../../testing/answers";
import { driveClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import { atHour, shiftAt } from "../../../testing/shifts";
import { DASHBOARD_POLLING_INTERVAL_SECONDS } from "../../constants";
import { EXTERNAL_ROOT_PATH, SCHEDULING_ROUTES } from "../../paths";
import Schedule from "../Schedule";

const time = driveClock();
const network = fakeNetwork();

/**
 * Set by `draw`, so `path` works only after it.
 */
let screen: TestScreen;
/**
 * The defaults let a test name just the fields it is about, since the given answers come last and
 * win.
 */
const answerWith = (answers: object) => {
  network.answer = graphQLServer({
    allScheduleShifts: connectionOf(),
    allScheduleAvailabilities: connectionOf(),
    allScheduleAvailabilityGroups: connectionOf({ status: "APPROVED" }),
    ...answers,
  });
};
/**
 * The answers are in place before the screen is drawn, so its first queries already find them.
 */
const draw = (answers: object) => {
  answerWith(answers);
  screen = drawScreen(<Schedule />, { path: EXTERNAL_ROOT_PATH + SCHEDULING_ROUTES.DASHBOARD });
  screen.signIn();
};
const button = (name: string | RegExp) => page.getByRole("button", { name });
/**
 * Decoded, because the ids in these paths contain spaces, as in "family of 33-41".
 */
const path = () => decodeURI(screen.store.history.location.pathname.slice(EXTERNAL_ROOT_PATH.length));

beforeEach(() => page.viewport(390, 844));

test("shows when somebody works next, whatever they have asked for with it", async () => {
  // Hours past 24 fall on the next day: 26 is 2 AM and 33 is 9 AM tomorrow. The second shift is
  // released, yet must look like any other here.
  draw({ allScheduleShifts: connectionOf(shiftAt(18, 26), shiftAt(33, 41, { isReleased: true })) });
  await expect.element(button(/^Today 6:00 PM – 2:00 AM Cook/)).toBeVisible();
  await expect.element(page.getByText(/^Dropped/)).not.toBeInTheDocument();
  expect(await findFlaws(screen.place)).toEqual([]);
  await button(/^Tomorrow 9:00 AM – 5:00 PM Cook/).click();
  expect(path()).toBe("/myShift/family of 33-41");
});

test("says how long it is until the next shift, also on a screen that nobody touches", async () => {
  const tonight = shiftAt(18, 26);
  const tomorrow = shiftAt(33, 41);
  // This fake applies the filter it is sent, so the test also fails when the screen asks for the
  // wrong span of time.
  draw({
    scheduleShifts: ({ filter }: { readonly filter: Fields }) =>
      [tonight, tomorrow].filter(
        ({ startTimestamp, endTimestamp }) =>
          Number(startTimestamp) <= Number(filter.startingBeforeTimestamp) &&
          Number(endTimestamp) > Number(filter.endingAfterTimestamp),
      ),
  });
  // The hours go up because one screen lives through all of them. A further minute passes after
  // each jump, so at 26 the shift at 33 is 6 hours and 59 minutes away and reads as 6.
  for (const [hour, text] of [
    [9.5, "Your next shift starts in 8 hours."],
    [16, "Your next shift starts in 1 hour."],
    [19, "Your shift is in progress."],
    [26, "Your next shift starts in 6 hours."],
  ] as const) {
    time.set(atHour(hour) * 1000);
    await time.advance(60_000);
    await expect.element(page.getByText(text)).toBeVisible();
  }
});

test("shows what has become of time off, and opens it", async () => {
  // Ends a second before midnight, so the span covers one date and reads as "all day".
  const span = { startTimestamp: atHour(24), endTimestamp: atHour(48) - 1 };
  draw({
    allScheduleAvailabilities: connectionOf(
      { id: "off", type: "TIMEOFF", status: "APPROVED", isApproved: true, ...span },
      { id: "other", type: "PREFERRED", ...span },
    ),
  });
  const card = button("Time off request card for Approved");
  await expect.element(card).toHaveAccessibleDescription("Thu, Mar 12 all day");
  await card.click();
  expect(path()).toBe("/timeOffRequest");
  expect(screen.store.history.location.search).toContain("tradeRequestId=off");
});

test("what managers write and decide comes by itself, though the question stays the same all day", async () => {
  // Shared by both answers, so that only the status and the approval change between them.
  const off = { id: "off", type: "TIMEOFF", startTimestamp: atHour(24), endTimestamp: atHour(48) - 1 };
  draw({ allScheduleAvailabilities: connectionOf({ ...off, status: "PENDING_APPROVAL", isApproved: null }) });
  await expect.element(button("Time off request card for Pending review...")).toBeVisible();
  // Replaced only after the first card is visible. The variables stay equal, so the new answer
  // arrives only if the poll really runs the query again.
  answerWith({
    settings: { schedulingNote: "Closed on Friday" },
    allScheduleAvailabilities: connectionOf({ ...off, status: "APPROVED", isApproved: true }),
  });
  await time.advance(DASHBOARD_POLLING_INTERVAL_SECONDS * 1000);
  await expect.element(button("Time off request card for Approved")).toBeVisible();
  // The notice holds its text twice, the visible one first, hence `first()`.
  await expect.element(page.getByText("Closed on Friday").first()).toBeVisible();
});

test.each([
  { lines: 5, isCut: false },
  { lines: 6, isCut: true },
])("a notice of $lines lines is cut: $isCut", async ({ lines, isCut }) => {
  // Short lines with hard breaks, so the count doesn't depend on the width of the screen.
  const schedulingNote = Array.from({ length: lines }, (_, line) => `Line ${line + 1}`).join("\n");
  draw({ settings: { schedulingNote } });
  const body = page.getByText(/^Line 1/).first();
  await expect.element(body).toBeVisible();
  // A function, since the height has to be measured anew on each try of the polls below.
  const height = () => body.element().getBoundingClientRect().height;
  const cutHeight = height();
  if (!isCut) return expect.element(button("show more")).not.toBeInTheDocument();
  await button("show more").click();
  // Five of six lines were visible, so the whole is 6/5 as high: 100 becomes 120. Closeness is
  // enough because heights may be fractions.
  await expect.poll(height).toBeCloseTo((cutHeight * 6) / 5);
  await button("show less").click();
  await expect.poll(height).toBe(cutHeight);
});

test("asks those who have never said when they can work, and leads them on", async () => {
  // A denied week counts like none at all, so the prompt appears.
  draw({
    allScheduleAvailabilityGroups: connectionOf({ status: "DENIED" }),
    settings: { allowPreferred: true, dayStartHour: 4 },
  });
  await button(/^Update your availability/).click();
  await page.getByRole("radio", { name: "Exception" }).click();
  expect(await findFlaws(screen.place)).toEqual([]);
  await button("Continue").click();
  expect(path()).toBe(SCHEDULING_ROUTES.AVAILABILITY_EXCEPTION_FREQUENCY);
  // The settings travel in the history state, under a key that is itself called `state`.
  const state = { allowPreferred: true, dayStartHour: 4 };
  expect(screen.store.history.location.state).toMatchObject({ state });
});

test("asks nobody whose week waits, or of whom the server says nothing", async () => {
  const prompt = button(/^Update your availability/);
  draw({ allScheduleAvailabilityGroups: connectionOf({ status: "PENDING_APPROVAL" }) });
  // Waits for an answered section first; before that the prompt would be absent anyway and the
  // next check would prove nothing.
  await expect.element(button("View shifts")).toHaveAccessibleDescription(/^No assigned shifts/);
  await expect.element(prompt).not.toBeInTheDocument();
  // Otherwise the page would hold two dashboards and the locators could find the old one.
  screen.close();

  draw({});
  network.answer = () => new Response(null, { status: 500 });
  await expect.element(page.getByText("Unable to load Next shifts.")).toBeVisible();
  await expect.element(page.getByText("Unable to load Time off.")).toBeVisible();
  await expect.element(prompt).not.toBeInTheDocument();
});
