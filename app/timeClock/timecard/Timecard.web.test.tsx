/*
 * Draws the whole timecard page in a browser, with a driven clock and punches answered by a
 * function that filters them as the query asks. The test calls open, which sets the company up and
 * signs somebody in, and then looks for texts on the page. Expected sums follow from the punches
 * below, one of which spans the night in which the clocks go forward. Some tests exchange
 * answers.clockPunches while the page is open, to see it follow a change or recover from a
 * failure.
 */
import { beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { onDayInZone } from "../../core/time";
import { HOME_ROOT } from "../../router/paths";
import { setSettings, type Settings } from "../../state/settings/companySettings";
import { failing } from "../../testing/answers";
import { driveClock } from "../../testing/clock";
import { findFlaws } from "../../testing/findFlaws";
import { drawScreen } from "../../testing/screen";
import { TIME_CLOCK_REPORT } from "../paths";
import TimecardPage from "./TimecardPage";

const timezone = "America/Denver";
/**
 * Takes the time as a clock in Denver shows it and gives seconds, so the tests don't depend on the
 * zone of the machine.
 */
const at = (time: string) => onDayInZone(time, timezone).unix();
const time = driveClock(at("2026-03-11T12:15") * 1000);

interface Asked {
  readonly filter: { readonly payPeriodStartTimestamp: number; readonly payPeriodEndTimestamp: number };
}

/**
 * The first punch lies in the period before, with 4 hours. The second lasts 7 hours by the clock
 * change and 6:30 without its break. With the 4:15 of the third, the current period has 10:45. The
 * last has no end and adds nothing.
 */
const punches = [
  { clockInTimestamp: at("2026-02-25T08:00"), clockOutTimestamp: at("2026-02-25T12:00") },
  {
    clockInTimestamp: at("2026-03-07T22:00"),
    clockOutTimestamp: at("2026-03-08T06:00"),
    shiftActivities: [
      { type: "BREAK", startTimestamp: at("2026-03-08T00:30"), endTimestamp: at("2026-03-08T01:00") },
    ],
  },
  { clockInTimestamp: at("2026-03-10T08:00"), clockOutTimestamp: at("2026-03-10T12:15") },
  { clockInTimestamp: at("2026-03-11T08:00") },
];
/**
 * A punch belongs to the period in which it begins, whenever it ends. Inside the filter, time is
 * the start of the punch and not the driven clock.
 */
const clockPunches = ({ filter: { payPeriodStartTimestamp, payPeriodEndTimestamp } }: Asked) =>
  punches.filter(
    ({ clockInTimestamp: time }) => time >= payPeriodStartTimestamp && time <= payPeriodEndTimestamp,
  );

/**
 * Periods of two weeks, counted from March 2 in both directions: February 16 and March 16 begin
 * others.
 */
const biweekly = { payPeriod: "biweekly", payPeriodData: JSON.stringify({ next: "2026-03-02" }) };
/**
 * An empty object, unlike no argument, leaves the pay periods out. The business day begins at
 * four, which decides when a period ends.
 */
const open = (payPeriods: Partial<Settings> = biweekly) => {
  const screen = drawScreen(<TimecardPage />, { path: TIME_CLOCK_REPORT, answers: { clockPunches } });
  screen.store.dispatch(setSettings({ timezone, dayStartHour: 4, weekStartsOn: 1, ...payPeriods }));
  screen.signIn();
  return screen;
};
const text = (what: string | RegExp) => page.getByText(what, { exact: true });

beforeEach(() => page.viewport(390, 844));

test("shows when somebody has worked, and what it adds up to", async () => {
  const { place, answers, changeRows } = open();
  await expect.element(text("10:00 PM to 6:00 AM Mar 8 (06:30)")).toBeVisible();
  await expect.element(text("Unpaid breaks (00:30)")).toBeVisible();
  await expect.element(text("8:00 AM to 12:15 PM (04:15)")).toBeVisible();
  // Clocked in since eight. This punch counts once it has an end.
  await expect.element(text("(Clocked IN 4.25)")).toBeVisible();
  await expect.element(text("10 h 45 m")).toBeVisible();
  expect(await findFlaws(place)).toEqual([]);

  await page.getByRole("button", { name: "Pay period: Mar 2, 2026 - Mar 15, 2026" }).click();
  await page.getByRole("radio", { name: "Feb 16, 2026 - Mar 1, 2026" }).click();
  await expect.element(text("8:00 AM to 12:00 PM (04:00)")).toBeVisible();
  await expect.element(text("4 h")).toBeVisible();

  // This punch is open and so is its break. It lies in the period chosen above, so it appears
  // there after changeRows has the page read again.
  answers.clockPunches = [
    {
      clockInTimestamp: at("2026-02-25T08:00"),
      shiftActivities: [{ startTimestamp: at("2026-02-25T11:00") }],
    },
  ];
  await changeRows();
  await expect.element(text("(On Break, Unpaid)")).toBeVisible();
});

test("goes on with the next period when the business day ends on which the last one does", async () => {
  // Two minutes before four on March 16 the business day is still March 15, the last of the
  // period. Advancing by 120 seconds reaches four o'clock.
  time.set(at("2026-03-16T03:58") * 1000);
  open();
  const period = (days: string) => page.getByRole("button", { name: `Pay period: ${days}` });
  await expect.element(period("Mar 2, 2026 - Mar 15, 2026")).toBeVisible();
  await time.advance(120_000);
  await expect.element(period("Mar 16, 2026 - Mar 29, 2026")).toBeVisible();
});

test("has the last days where the company has no pay periods", async () => {
  open({});
  await expect.element(text("Last 30 Days")).toBeVisible();
  // All three finished punches fall within the 30 days: 4:00 + 6:30 + 4:15 = 14:45.
  await expect.element(text("14 h 45 m")).toBeVisible();
});

test("hours that cannot be read don't pass for none", async () => {
  const { answers } = open();
  answers.clockPunches = failing("The disk is full");
  const retry = page.getByRole("button", { name: "Retry" });
  await expect.element(retry).toBeVisible();
  // No footer at all, since a total of zero would look like a period without work.
  expect(text("Total").elements()).toEqual([]);
  answers.clockPunches = clockPunches;
  await retry.click();
  await expect.element(text("10 h 45 m")).toBeVisible();
});

test("belongs to whoever is signed in", async () => {
  const { store, signOut } = open();
  await expect.element(text("10 h 45 m")).toBeVisible();
  signOut();
  await time.advance(0);
  await expect.poll(() => store.history.location.pathname).toBe(HOME_ROOT);
  // The hours have to be gone as well, and not just the path changed.
  expect(text("Total").elements()).toEqual([]);
});
