/*
 * Checks the calculations behind the reports: percentages, the split between finished and running
 * lists, date texts, filters for the server, and the ranking of people. The tests pass small plain
 * objects to the functions and compare what comes back, without rendering a page. Two helpers
 * build saved settings in the shape that the filters read, a name with a list of strings.
 */
import { expect, test } from "vitest";
import { driveClock } from "../testing/clock";
import { getCompletionFilter, getFilterDateText, getSortOrder } from "./savedFilter";
import { order, rank } from "./screens/points/ranking";
import { appendCalculatedPercentagesToList, getAdjustedStats, getCompletionColumnDefs } from "./statistics";

driveClock();

const counts = { onTimeCount: 1, lateCount: 1, incompleteCount: 1, outstandingCount: 0, totalCount: 3 };

test("shares are of the total, each rounded by itself, and nothing has no share", () => {
  // Late and on time are 1 of 3 each, so 33.33. The complete share is expected to be their sum,
  // 66.66, while 2 of 3 rounded to the nearest hundredth would be 66.67.
  expect(appendCalculatedPercentagesToList({}, counts).stats).toMatchObject({
    onTimePercent: 33.33,
    latePercent: 33.33,
    completePercent: 66.66,
  });
  // No summary counts as zero lists, and a share of zero lists is shown as dashes, not as 0 or
  // NaN.
  const nothing = appendCalculatedPercentagesToList({}, getAdjustedStats(null, "CLOSED")).stats;
  expect([nothing.totalCount, nothing.completePercent, nothing.incompletePercent]).toEqual([0, "--", "--"]);
});

test("a report is about lists that are over, or about those in progress", () => {
  // One summary holds both kinds of counts. For CLOSED the 1 missed list is the incomplete one and
  // the total is the 4 done; for OPEN the 2 past due are incomplete and the 3 to do are
  // outstanding.
  const summary = { missedCount: 1, totalDoneCount: 4, inProgressPastDueCount: 2, inProgressToDoCount: 3 };
  expect(getAdjustedStats(summary, "CLOSED")).toMatchObject({ incompleteCount: 1, totalCount: 4 });
  expect(getAdjustedStats(summary, "OPEN")).toMatchObject({ incompleteCount: 2, outstandingCount: 3 });
  const textsOf = (type: "OPEN" | "CLOSED") => getCompletionColumnDefs(type).map(({ text }) => text);
  expect(textsOf("CLOSED")).toEqual(["List Name", "Complete %", "On-Time %", "Late %", "Missed %"]);
  expect(textsOf("OPEN").slice(-2)).toEqual(["To Do %", "Past Due %"]);
});

const field = (name: string, ...values: readonly string[]) => ({ name, values });
/**
 * Noon of that day in local time, as seconds in a string, which is how saved ranges hold their
 * ends. Months count from 0, so 2 is March.
 */
const march = (day: number) => String(new Date(2026, 2, day, 12).getTime() / 1000);

test.each([
  [[], ""],
  [[field("dateFilterOption", "LAST_7_DAYS")], "Last 7 days"],
  [[field("dateFilterOption", "DATE_RANGE")], ""],
  [[field("dateFilterOption", "DATE_RANGE"), field("dateFilterRange", march(5), march(5))], "March 5"],
  [
    [field("dateFilterOption", "DATE_RANGE"), field("dateFilterRange", march(5), march(6))],
    "March 5 - March 6",
  ],
])("the dates of a report are written out (%#)", (fields, text) => {
  expect(getFilterDateText({ fields })).toBe(text);
});

test("only what an admin has named is asked for, and other locations only when somebody wants them", () => {
  const here = { settings: null, locationId: "here" };
  // The option has no evaluator, so the stored range of 5 to 9 is used, and the unknown column
  // makes the sort order fall back to the default.
  const fields = [
    field("dateFilterOption", "SOMETHING_NEW"),
    field("dateFilterRange", "5", "9"),
    field("locationIds", '{"id":"here"}', '{"id":"there"}'),
    field("sortOrder", '{"orderBy":"colour","orderDirection":"ASC"}'),
  ];
  // The result also has a listTemplateIds key that is undefined; toEqual ignores such keys.
  expect(getCompletionFilter({ ...here, fields, allLocationsEnabled: false })).toEqual({
    displayAfterTimestamp: 5,
    displayBeforeTimestamp: 9,
    isSublist: false,
    locationIds: ["here"],
    isActive: true,
  });
  const named = [...fields, field("listTemplateIds", '{"id":"opening"}')];
  const filter = getCompletionFilter({ ...here, fields: named, allLocationsEnabled: true });
  expect(filter).toMatchObject({ listTemplateIds: ["opening"], locationIds: ["here", "there"] });
  expect(filter.isSublist).toBeUndefined();
  expect(getSortOrder(fields)).toEqual({ orderBy: "completePercent", orderDirection: "DESC" });
});

test("nobody shares a rank, and names are sorted without regard to case", () => {
  const people = [
    { id: "b", firstName: "ben", points: 12.5 },
    { id: "a", firstName: "Ana", points: 12.5 },
    { id: "c", firstName: "Chen", points: null },
  ];
  const ranked = rank(people);
  expect(ranked.map(({ id, rank: place }) => `${id}${place}`)).toEqual(["b1", "a2", "c3"]);
  expect(order(ranked, "name", "asc").map(({ id }) => id)).toEqual(["a", "b", "c"]);
  // The tied b stays before a in this direction too, so the result is not the ranking reversed,
  // which would be c, a, b.
  expect(order(ranked, "points", "asc").map(({ id }) => id)).toEqual(["c", "b", "a"]);
});
