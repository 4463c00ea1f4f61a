/*
 * Checks how paths and queries are read and written, and how the history's filters go from a query
 * to the variables of a request. Default ranges and the upper bound of display times depend on the
 * present, so the tests run on a driven clock. Timestamps in filters are in seconds, while the
 * clock is set in milliseconds.
 */
import { expect, test } from "vitest";
import { getRangeOfDays } from "../../core/time/calendar";
import { getDateRangeText, getLastDaysRange } from "../../core/time/dateRanges";
import { driveClock } from "../../testing/clock";
import {
  DEFAULT_HISTORY_FILTERS,
  extractFiltersFromRoute,
  getHistoryFilters,
  mapPropsToFilter,
} from "./historyFilters";
import {
  getListInstanceIdFromPath,
  getListModeFromPath,
  getModuleOriginPath,
  getWorkflowInstanceIdFromPath,
  injectAdditionalParams,
} from "./paths";

const DAY = 86_400;
/**
 * Months count from zero, so this is 20 May 2026, 15:00 local time. The dates expected below
 * follow from it.
 */
const time = driveClock(new Date(2026, 4, 20, 15).getTime());

test.each([
  ["/lists/listInstances/abc", "abc"],
  ["/lists/history/listInstances/abc", "abc"],
  ["/timeTemperature/listInstances/TGlzdA%3D%3D", "TGlzdA=="],
  ["/lists/listInstances/abc/x", null],
  ["/lists/listInstances", null],
])("%s shows the list %s", (path, id) => expect(getListInstanceIdFromPath(path)).toBe(id));

test("a path and its query say what is shown", () => {
  expect(getModuleOriginPath("/workOrders/main")).toBe("/workOrders");
  expect(getWorkflowInstanceIdFromPath("/timeTemperature/timeTempLogHistory/workflowInstance/w")).toBe("w");
  // A history path decides the mode before the query is asked.
  expect(getListModeFromPath("/lists/history/days", "?mode=MINE")).toBe("REVIEW");
  expect(getListModeFromPath("/lists/main", "?mode=MINE")).toBe("MINE");
  expect(getListModeFromPath("/lists/main", "")).toBe("ALL");
  // A name such as "TODAY" is not a pair of numbers, so isRange rejects it and the default range
  // steps in.
  expect(getHistoryFilters({ dateRange: "TODAY" }).dateRange).toEqual(DEFAULT_HISTORY_FILTERS.dateRange);
});

test("the next path keeps the query, less what it must not keep", () => {
  expect(injectAdditionalParams({ path: "/lists", mode: "ALL" })).toBe("/lists");
  // Covers a repeated array parameter and encoded characters: both values of c[] must survive in
  // their order, b goes, and the brackets in the added value are encoded.
  const search = "?a=1&b=2&c[]=x%20y&c[]=z";
  expect(
    injectAdditionalParams({
      path: "/lists",
      search,
      queryParams: { aa: "(x)" },
      unpersistQueryParams: ["b"],
    }),
  ).toBe("/lists?a=1&aa=%28x%29&c[]=x%20y&c[]=z");
  const review = injectAdditionalParams({
    path: "/lists",
    mode: "REVIEW",
    search: "?status=COMPLETE&other=1",
  });
  // Reading the filters drops unknown parameters anyway, so only the check of the raw path below
  // proves that "other" was not written.
  expect(extractFiltersFromRoute(review.slice(review.indexOf("?")))).toEqual({
    ...DEFAULT_HISTORY_FILTERS,
    status: "COMPLETE",
  });
  expect(review).not.toContain("other");
});

test("the default window moves on with the days", () => {
  // Destructuring runs the getter once and keeps plain numbers, so they stay at the old day when
  // the clock moves.
  const [start, end] = DEFAULT_HISTORY_FILTERS.dateRange;
  time.set(new Date(2026, 4, 21, 15).getTime());
  // An empty status is falsy and falls back to "BOTH".
  expect(getHistoryFilters({ graphViewOpen: true, status: "" })).toMatchObject({
    dateRange: [start + DAY, end + DAY],
    graphViewOpen: true,
    status: "BOTH",
  });
});

test("the filter of the history ends now and names templates only when some are chosen", () => {
  // The end of the range lies an hour ahead and must be cut to this moment. That holds only if the
  // clock stands at 20 May again after the test above has moved it.
  const now = new Date(2026, 4, 20, 15).getTime() / 1000;
  const props = {
    status: "BOTH",
    display: "DISPLAY",
    timestampAfter: 5,
    timestampBefore: now + 3600,
    listTemplates: ["ALL"],
  } as const;
  expect(mapPropsToFilter({ ...props, personId: "p" })).toEqual({
    completionStatus: "BOTH",
    isSublist: false,
    listTemplateIds: null,
    personId: "p",
    displayAfterTimestamp: 5,
    displayBeforeTimestamp: now,
  });
  // A deadline may lie ahead, so its bound keeps the extra hour. The selected template wins over
  // "ALL", and without a person the filter asks for everything shared.
  expect(mapPropsToFilter({ ...props, display: "DEADLINE", selectedListTemplateId: "t" })).toMatchObject({
    listTemplateIds: ["t"],
    deadlineBeforeTimestamp: now + 3600,
    isShareAll: true,
  });
});

// The ranges are functions, so that they are computed when a test runs and not while the table is
// built. 45 days before 20 May is 5 April.
test.each([
  [() => getLastDaysRange(), "Today"],
  [() => getLastDaysRange(90), "Last 90 Days"],
  [() => getLastDaysRange(45), "Apr 5, 2026 - May 20, 2026"],
  [() => getRangeOfDays("2026-05-19", "2026-05-19"), "May 19, 2026"],
])("%#: a range reads %s", (range, text) => expect(getDateRangeText(...range())).toBe(text));
