/*
 * Checks three scoring and display helpers with plain objects in place of stored rows. Answers go
 * through the config of their item type to become text, a list's settings and the viewer's roles
 * decide whether the score shows, and item results are added up into a current and a maximum
 * score. Each case builds its own input, so no state passes between the tests.
 */
import { expect, test } from "vitest";
import { calcCurrentScore, calcMaxPossibleScore } from "./counts/scores";
import { shouldDisplayScore } from "./counts/visibility";
import { createListItemTypeConfig } from "./itemTypeConfig";

// Stopwatch values are milliseconds: 90,400 is 90.4 seconds and reads 00:01:30 without the
// fraction, and hours run on past 24. Dates are seconds, hence the division by 1000. Midnight at
// +09:00 is still 15:00 UTC on December 30, so the expected text needs a time zone at least nine
// hours ahead of UTC.
test.each([
  ["MEASUREMENT", { resultDouble: 38, itemTemplate: { unit: "FAHRENHEIT" } }, "38°F"],
  ["MEASUREMENT", { resultDouble: 2, itemTemplate: { unit: "bags" } }, "2 bags"],
  ["STOPWATCH", { resultDouble: 90_400 }, "00:01:30"],
  ["STOPWATCH", { resultDouble: 360_000_000 }, "100:00:00"],
  ["DATE", { resultDouble: Date.parse("2026-12-31T00:00+09:00") / 1000 }, "Dec 31, 2026"],
] as const)("the answer of a %s with %j reads %s", (type, item, text) =>
  expect(createListItemTypeConfig[type].getResultText(item)).toBe(text),
);

test("who sees a score", () => {
  const listPermissions = [{ role: { id: "chef" }, hasPermissionManage: true }];
  const list = (assignedCanSeeScore: boolean, manageCanSeeScore: boolean, shouldUseForScoring = true) => ({
    shouldUseForScoring,
    assignedPerson: { id: "ana" },
    listTemplate: { assignedCanSeeScore, manageCanSeeScore, listPermissions },
  });
  const chef = [{ id: "chef" }];
  expect(shouldDisplayScore(list(true, false), "ana", [])).toBe(true);
  expect(shouldDisplayScore(list(true, false), "ben", chef)).toBe(false);
  expect(shouldDisplayScore(list(false, true), "ben", chef)).toBe(true);
  // Ana is assigned and also has the managing role, yet a list that isn't used for scoring shows
  // no score.
  expect(shouldDisplayScore(list(true, true, false), "ana", chef)).toBe(false);
});

test("a score is the sum of what the answers score; others count in neither sum", () => {
  const rate = { type: "RATING_1_5", itemScores: [1, 2, 3].map((score) => ({ resultDouble: score, score })) };
  const choose = {
    type: "MULTIPLE_CHOICE",
    itemScores: [
      { itemOption: { id: "good" }, score: 0.2 },
      { itemOption: { id: "bad" }, score: 0 },
    ],
  };
  const list = {
    itemResults: [
      { id: "a", resultDouble: 2, itemTemplate: rate },
      { id: "open", itemTemplate: rate },
      { id: "skipped", resultDouble: 3, isMarkedNA: true, itemTemplate: rate },
      { id: "hidden", resultDouble: 3, itemTemplate: rate },
      { id: "b", resultItemOption: { id: "bad" }, itemTemplate: choose },
      { id: "c", resultItemOption: { id: "good" }, itemTemplate: choose },
      { id: "below", subList: { score: 0.1, maxPossibleScore: 4 }, itemTemplate: { type: "SUB_LIST" } },
      { id: "text", resultDouble: 1, itemTemplate: { type: "NUMBER" } },
    ],
  };
  // Items a, b, c and below give 2 + 0 + 0.2 + 0.1. Plain addition in that order ends at
  // 2.3000000000000003, which toBe would reject.
  expect(calcCurrentScore(list, ["hidden"])).toBe(2.3);
  // The same four items can reach 3 + 0.2 + 0.2 + 4. The bad choice still adds its 0.2 here,
  // though it scores 0.
  expect(calcMaxPossibleScore(list, ["hidden"])).toBe(7.4);
});
