/*
 * Renders the card in a browser and reads it as a person would, by visible text, labels and roles.
 * The tests share one root and one set of basic props, and cover in turn the header for each
 * status, a week set against the one it replaces, and an exception. Dates are built from a fixed
 * morning, so the expected weekdays hold on whatever day the tests run.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { driveClock, MORNING } from "../../../testing/clock";
import { emptyPlace } from "../../../testing/place";
import { setUpAllDayTimeRange, UNAVAILABLE_TIME_RANGE } from "../../availability/timeRanges";
import { ScheduleEventRequestStatusType } from "../../enums";
import { AvailabilitySummaryCard } from "./AvailabilitySummaryCard";

const { APPROVED, CANCELED, DENIED, PENDING_APPROVAL } = ScheduleEventRequestStatusType;
const TODAY = MORNING / 1000;
/**
 * Timestamps are in seconds here: 7 * 86,400 adds 604,800 seconds, which moves Wednesday, March 11
 * to Wednesday, March 18.
 */
const NEXT_WEEK = TODAY + 7 * 86_400;

const root = emptyPlace();
driveClock();

const shared = { allowPreferred: true, dayStartHour: 4 };
/**
 * Ends after midnight but before the day start of 4, so it still belongs to the business day on
 * which it began.
 */
const evening = { startHour: 20, startMinute: 0, endHour: 1, endMinute: 30, type: "PREFERRED" } as const;

// APPROVED comes twice to show that the start time matters too: next week it is announced with its
// date, today it reads as the weekly availability.
test.each([
  [PENDING_APPROVAL, NEXT_WEEK, ["Pending approval...", "Wed, Mar 18, 2026"]],
  [DENIED, TODAY, ["Availability update denied", "Wed, Mar 11, 2026"]],
  [CANCELED, TODAY, ["Availability update canceled", "Wed, Mar 11, 2026"]],
  [APPROVED, NEXT_WEEK, ["New availability starts", "Wed, Mar 18, 2026"]],
  [APPROVED, TODAY, ["Weekly availability"]],
])("%s from %i on reads %j", async (status, startTimestamp, texts) => {
  // No week is passed, so the header is all that the card has to show.
  root.render(<AvailabilitySummaryCard {...shared} status={status} startTimestamp={startTimestamp} />);
  const header = page.getByTestId("summary-header");
  for (const text of texts) await expect.element(header.getByText(text)).toBeVisible();
});

test("tells what a new week changes, also to whoever can't see colours", async () => {
  const open = vi.fn();
  root.render(
    <AvailabilitySummaryCard
      {...shared}
      status={PENDING_APPROVAL}
      startTimestamp={NEXT_WEEK}
      onPress={open}
      weekAvailability={[
        { weekdayNumber: 1, timeRangesOnDay: [evening], reason: "School" },
        { weekdayNumber: 2, timeRangesOnDay: [UNAVAILABLE_TIME_RANGE], reason: "" },
        { weekdayNumber: 3, timeRangesOnDay: [setUpAllDayTimeRange(4)], reason: "None needed" },
      ]}
      contrastingWeekAvailability={[{ weekdayNumber: 1, timeRangesOnDay: [setUpAllDayTimeRange(4)] }]}
    />,
  );
  // Weekday 1 goes from all day to the evening, so its row holds both the old and the new hours.
  await expect.element(page.getByLabelText("No longer: All day")).toBeVisible();
  await expect.element(page.getByLabelText("New: 8:00 PM – 1:30 AM")).toBeVisible();
  await expect.element(page.getByLabelText("Preferred")).toBeVisible();
  await expect.element(page.getByText("Reason: School")).toBeVisible();
  // Three days, one reason shown: weekday 2 has an empty one, and weekday 3 is available all day,
  // where a reason isn't asked for.
  expect(page.getByText(/Reason:/).elements()).toHaveLength(1);
  await page.getByRole("button").click();
  expect(open).toHaveBeenCalledOnce();
});

test("an exception has its own days and how often they come", async () => {
  const exception = {
    exceptionWeekFrequency: 2,
    weekAvailability: [{ weekdayNumber: 0, timeRangesOnDay: [evening] }],
  } as const;
  root.render(
    <AvailabilitySummaryCard
      {...shared}
      allowPreferred={false}
      status={APPROVED}
      startTimestamp={TODAY}
      exceptions={[exception]}
    />,
  );
  await expect.element(page.getByText("Availability exceptions")).toBeVisible();
  await expect.element(page.getByText("Every other week")).toBeVisible();
  await expect.element(page.getByText("Available", { exact: true })).toBeVisible();
  await expect.element(page.getByText("8:00 PM – 1:30 AM")).toBeVisible();
  // The evening is of the preferred type, but allowPreferred is false, so no star may appear.
  expect(page.getByLabelText("Preferred").elements()).toEqual([]);
  // Without onPress the card must not pose as a button.
  expect(page.getByRole("button").elements()).toEqual([]);
});
