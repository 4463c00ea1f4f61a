/*
 * Sends actions through all root reducers, without a store, middleware or tasks, and checks the
 * state that comes out. Each call of the helper begins from nothing, so a call without actions
 * gives the initial state to compare with. The clock is driven by hand, since the logbook's range
 * depends on the day.
 */
import type { Action } from "redux";
import { expect, test } from "vitest";
import type { State } from "../../core/store/state";
import { fromSeconds, now, nowInSeconds } from "../../core/time";
import {
  incrementFailedAttempts,
  optionSelected,
  resetFailedAttempts,
  setFailedAttempts,
} from "../../logbook/state/announcements";
import {
  revertState,
  selectIsDefaultRangeOver,
  updateLogbookDateRangeFilter,
  updateLogbookFlagStatusFilter,
  updateLogbookReadStatusFilter,
} from "../../logbook/state/logbook";
import {
  getPrinterReport,
  getPrinterReportFailed,
  getPrinterReportFinished,
} from "../../peripherals/state/printerSettings";
import { userLogoutDone } from "../../state/auth/personAuth";
import { updateNotificationCount } from "../../state/notifications";
import { driveClock } from "../../testing/clock";
import { getWeatherError, getWeatherStart } from "../../tools/state/weather";
import { rootReducers } from "./rootReducers";

const time = driveClock();

/** The state of all slices after these actions. */
const after = (...actions: readonly Action[]): State => {
  let state: Record<string, unknown> = {};
  // The first action is there to make each reducer turn undefined into its initial state. Every
  // action goes to every slice, so a logout can also clear the logbook.
  for (const action of [{ type: "START" }, ...actions])
    state = Object.fromEntries(
      Object.entries(rootReducers).map(([name, reduce]) => [
        name,
        (reduce as (slice: unknown, change: Action) => unknown)(state[name], action),
      ]),
    );
  return state as unknown as State;
};

test("quizzes keep one answer for each question, and count failed attempts together", () => {
  const choose = (questionId: string, id: string) =>
    optionSelected({ questionId, id, correctOptionId: "1", announcementId: "x" });
  const { optionsSelected } = after(choose("a", "1"), choose("b", "2"), choose("a", "3")).announcements;
  // Question a gets 1, b gets 2, then a gets 3. The new answer takes the place of the old one, so
  // the order is 3, 2.
  expect(optionsSelected.map(({ id }) => id)).toEqual(["3", "2"]);
  const attempts = [incrementFailedAttempts("x"), setFailedAttempts(3, "y"), incrementFailedAttempts("y")];
  // x goes from nothing to 1, and y is set to 3 and raised to 4. Resetting x then empties the
  // counts of both.
  expect(after(...attempts).announcements.failedAttempts).toEqual({ x: 1, y: 4 });
  expect(after(...attempts, resetFailedAttempts("x")).announcements.failedAttempts).toEqual({});
});

test("the logbook's filter takes nothing for its standard, and goes with the person", () => {
  const filter = after(updateLogbookFlagStatusFilter("FLAGGED"), updateLogbookReadStatusFilter("READ"));
  expect(filter.logbook.logbookFilter).toMatchObject({
    logbookFlagStatusFilter: "FLAGGED",
    logbookReadStatusFilter: "READ",
  });
  const empty = [updateLogbookFlagStatusFilter(null), updateLogbookReadStatusFilter("")];
  expect(after(...empty).logbook).toEqual(after().logbook);
  expect(after(updateLogbookFlagStatusFilter("FLAGGED"), userLogoutDone()).logbook).toEqual(after().logbook);
  expect(after(revertState()).logbook.stateRevertedTimestamp).toBe(nowInSeconds());
});

test("the logbook's range follows the days, unless somebody chose it", () => {
  const standard = after(updateLogbookDateRangeFilter());
  const [from, to] = standard.logbook.logbookFilter.logbookDateRange;
  // Rounded, since a change to or from summer time makes the range an hour longer or shorter: 61
  // days and an hour are about 61.04.
  expect([fromSeconds(to).isSame(now(), "day"), Math.round((to - from) / 86_400)]).toEqual([true, 61]);
  const chosen = after(updateLogbookDateRangeFilter([from + 86_400, to]));
  expect(selectIsDefaultRangeOver(standard)).toBe(false);
  // 25 hours lead to another day even when the clocks are set back. The states stay as they are;
  // only the selector's view of today changes.
  time.set(time.now() + 25 * 3600_000);
  expect([selectIsDefaultRangeOver(standard), selectIsDefaultRangeOver(chosen)]).toEqual([true, false]);
});

test("read-outs and readings begin anew with each request", () => {
  const failed = after(getPrinterReport("printer"), getPrinterReportFailed(["no paper"]));
  expect(failed.printerSettings.printerReport).toEqual({ loading: false, errors: ["no paper"], content: "" });
  // Begins with a failure, so that the new request has to clear the old error before the content
  // arrives.
  const read = after(
    getPrinterReportFailed(["no paper"]),
    getPrinterReport("p"),
    getPrinterReportFinished("ok"),
  );
  expect(read.printerSettings.printerReport).toEqual({ loading: false, errors: [], content: "ok" });
  const lost = getWeatherError("LOCATION_UNAVAILABLE");
  expect(after(lost).weather).toMatchObject({ loading: false, error: "LOCATION_UNAVAILABLE" });
  expect(after(lost, getWeatherStart()).weather).toEqual(after().weather);
  expect(after(updateNotificationCount("sensors", 4)).notifications).toEqual({ sensors: { count: 4 } });
});
