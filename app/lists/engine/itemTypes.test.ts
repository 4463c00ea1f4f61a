import { expect, test } from "vitest";
import { shouldDisplayScore } from "./counts/visibility";
import {
  checkAllScoresArePopulated,
  checkIfTypeSupportsScoring,
  generateDefaultScores,
  getDefaultScoresByType,
} from "./itemTypes";

test("each answer scores its own number unless a score is given", () => {
  expect(generateDefaultScores(2)).toEqual([
    { resultDouble: 0, score: 0 },
    { resultDouble: 1, score: 1 },
  ]);
  expect(
    getDefaultScoresByType("RATING_1_5", 0)?.map(({ resultDouble, score }) => [resultDouble, score]),
  ).toEqual([1, 2, 3, 4, 5].map((answer) => [answer, 0]));
  expect(getDefaultScoresByType("MULTIPLE_CHOICE")).toBeNull();
  expect([[], [{ score: 0 }], [{ score: 1 }, {}]].map(checkAllScoresArePopulated)).toEqual([
    false,
    true,
    false,
  ]);
  expect(["YES_NO", "TEXT", "toString"].map(checkIfTypeSupportsScoring)).toEqual([true, false, false]);
});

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
  expect(shouldDisplayScore(list(true, true, false), "ana", chef)).toBe(false);
});
