/*
 * Tests the schedule in a browser in two places: the screen of the signed-in person, and the
 * drawer that shows a schedule to choose from or to look at. The fake server reads `answers` for
 * each request, so a test can swap an answer and have the screen ask again. Ana is signed in at
 * first, with a shift last week, two shifts this week and a day off between them.
 */
import { beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { PromisePortal } from "../../../components";
import { toGlobalId } from "../../../core/globalId";
import { selectRouteLocation } from "../../../router";
import { deviceAuthResponse } from "../../../state/auth/deviceAuth";
import { connectionOf, failing } from "../../../testing/answers";
import { driveClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import { atHour, shiftAt } from "../../../testing/shifts";
import { ScheduleViewDrawer } from "../../components/weeks/ScheduleViewDrawer";
import { rawToFormattedShift } from "../../model/shifts";
import { EXTERNAL_ROOT_PATH, getRecordPath, SCHEDULING_ROUTES } from "../../paths";
import ScheduleViewContainer from "./ScheduleViewContainer";

driveClock();
const network = fakeNetwork();
let answers: Record<string, unknown>;
let screen: TestScreen;

/**
 * The id is the global form of "here", the same location that the device is signed in for below.
 */
const location = { id: toGlobalId("Location", "here"), name: "Harborside" };
const timeOff = {
  id: "off",
  type: "TIMEOFF",
  isApproved: true,
  startTimestamp: atHour(48),
  endTimestamp: atHour(72) - 1,
};

beforeEach(async () => {
  // Hours count from midnight on Wed, Mar 11. Hour -160 is 8:00 AM a week earlier, 32 is Thursday
  // at 8:00 AM, and 80 is Saturday at 8:00 AM.
  answers = {
    allScheduleEvents: connectionOf(
      { id: "1", scheduleShift: shiftAt(-160, -152, { person: ana, location }) },
      { id: "2", scheduleShift: shiftAt(32, 36, { person: ana, location }) },
      { id: "3", scheduleAvailability: timeOff },
      { id: "4", scheduleShift: shiftAt(80, 84, { person: ana, location }) },
    ),
    allScheduleDays: connectionOf({ dayTimestamp: atHour(96) }),
  };
  network.answer = (request) => graphQLServer(answers)(request);
  await page.viewport(390, 844);
  screen = drawScreen(<ScheduleViewContainer />, { path: EXTERNAL_ROOT_PATH + SCHEDULING_ROUTES.SCHEDULE });
  screen.store.dispatch(deviceAuthResponse({ locationId: "here" }));
  screen.signIn(ana);
});

const button = (name: string | RegExp) => page.getByRole("button", { name });

test("shows this week day by day, and the last one to whoever asks for it", async () => {
  await expect.element(page.getByRole("heading", { name: "This Week" })).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);
  await expect.element(page.getByText("Approved time off")).toBeVisible();
  // Two of the seven days have a shift, Thursday and Saturday, which leaves 5. Friday's time off
  // doesn't lower the count.
  expect(page.getByText("Not scheduled").all()).toHaveLength(5);
  await expect.element(page.getByRole("heading", { name: "Last Week" })).not.toBeInTheDocument();
  await button("Show last week").click();
  await expect.element(page.getByRole("heading", { name: "Last Week" })).toBeVisible();

  // Thursday's and Saturday's shifts have the same hours, so the first match is Thursday's, hours
  // 32 to 36. Last week's shift ends at 4:00 PM and doesn't match.
  await button(/8:00 AM – 12:00 PM/)
    .first()
    .click();
  expect(selectRouteLocation(screen.store.getState()).pathname).toBe(
    EXTERNAL_ROOT_PATH + getRecordPath(SCHEDULING_ROUTES.SCHEDULE_SHIFT_DETAILS, "family of 32-36"),
  );
});

test("a schedule that could not be read never looks empty", async () => {
  answers.allScheduleEvents = failing("No");
  // `useSchedule` takes the person's id, so another person makes the screen ask anew and meet the
  // failing answer.
  screen.signIn(ben);
  await expect.element(page.getByText("Unable to load the schedule.")).toBeVisible();
  answers.allScheduleEvents = connectionOf();
  answers.allScheduleDays = connectionOf();
  await button("Retry button").click();
  await expect.element(page.getByText("Nothing is published yet.")).toBeVisible();
  // Hour -136 is Thursday of last week. The way back to that week has to be offered even while
  // this week has nothing to show.
  answers.allScheduleEvents = connectionOf({ id: "1", scheduleShift: shiftAt(-136, -128, { person: ben }) });
  screen.signIn(ana);
  await expect.element(button("Show last week")).toBeVisible();
  await expect.element(page.getByText("Nothing is published yet.")).toBeVisible();
});

test("offers for a coworker's shift only what leaves nobody working twice at once", async () => {
  // Ben works Thursday from 10:00 AM to 2:00 PM, which overlaps Ana's own shift from 8:00 AM to
  // 12:00 PM.
  const coworkerShift = rawToFormattedShift(shiftAt(34, 38, { person: ben }), ana.id);
  // Not awaited yet: the promise settles once a shift has been chosen in the drawer, which happens
  // below.
  const answer = PromisePortal.showPortalAsync(ScheduleViewDrawer, {
    personId: ana.id,
    title: "Select a shift to trade...",
    allowCardPress: true,
    coworkerShift,
  });
  const drawer = page.getByRole("dialog", { name: "Select a shift to trade..." });
  // The second is Saturday's shift. Giving that away, Ana would keep Thursday 32 to 36 and get 34
  // to 38 on top, so the drawer has to refuse and stay open.
  await drawer
    .getByRole("button", { name: /8:00 AM/ })
    .nth(1)
    .click();
  await expect.element(page.getByText("One of you would work two shifts at the same time.")).toBeVisible();
  // Giving away 32 to 36 itself makes room for 34 to 38, so this choice goes through.
  await drawer
    .getByRole("button", { name: /8:00 AM/ })
    .nth(0)
    .click();
  expect(await answer).toMatchObject({ data: { selectedShift: { id: "32-36" } } });
});

test("of somebody else's schedule one sees when they work, and nothing of what they ask for", async () => {
  const cleo = { id: "cleo", firstName: "Cleo" };
  const requestedShift = shiftAt(56, 60, { person: cleo });
  const swapRequest = { id: "trade", originalShiftOwner: ben, requestedShiftOwner: cleo, requestedShift };
  // Ben has given the first shift up for others to take, and for the second he has a trade with
  // Cleo. Neither may be told to Ana, who is looking.
  answers.allScheduleEvents = connectionOf(
    { id: "1", scheduleShift: shiftAt(32, 36, { person: ben, isReleased: true }) },
    { id: "2", scheduleShift: shiftAt(57, 61, { person: ben, swapRequest }) },
  );
  void PromisePortal.showPortalAsync(ScheduleViewDrawer, { personId: ben.id, title: "Ben's Schedule" });
  const drawer = page.getByRole("dialog", { name: "Ben's Schedule" });
  await expect.element(drawer.getByText("9:00 AM – 1:00 PM")).toBeVisible();
  // Ben's two shifts give two time ranges. A third would be Cleo's shift from 8:00 AM to 12:00 PM,
  // which the trade brings along.
  expect(drawer.getByText(/ – /).all()).toHaveLength(2);
  await expect.element(drawer.getByText(/Dropped|Trade/)).not.toBeInTheDocument();
});
