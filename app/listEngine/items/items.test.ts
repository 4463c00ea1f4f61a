/*
 * Checks how an item's rules and its raised corrective actions combine into a status and a block,
 * and which items stand in the way of changing an answer. Items are built as plain objects with
 * their rule settings as JSON text, so the parsing of settings is tested along with the status.
 */
import { expect, test } from "vitest";
import {
  checkHasPendingCorrectiveAction,
  getCorrectiveActionStatus,
  getRules,
  isAuditing,
  isBlockingConditionalDisplayTrigger,
} from ".";

/**
 * Has two items and no progress, so it is pristine but not empty. That difference separates an
 * ordinary action that nobody has begun from a planned follow-up.
 */
const open = { completionTimestamp: null, incompleteCount: 2, onTimeCount: 0, lateCount: 0 };
const done = { ...open, completionTimestamp: 5, incompleteCount: 0, onTimeCount: 2 };
/**
 * The null among the actions makes sure that gaps in query results are skipped.
 */
const itemWith = (raised: readonly object[], variables: object, isRequired = true) => ({
  id: "i",
  correctiveActions: raised,
  itemTemplate: {
    rules: [
      {
        actions: [
          {
            id: "a",
            type: "CREATE_CORRECTIVE_ACTION_LIST_INSTANCE",
            isRequired,
            variables: JSON.stringify(variables),
          },
          null,
        ],
      },
    ],
  },
});
const repair = { listTemplateId: "t" };

// Each row gives the raised lists, the rule's settings, the expected status and whether a required
// action blocks. In the second row a finished list comes before an open one, which shows that the
// last one decides.
test.each([
  ["nothing raised", [], repair, "NONE", false],
  ["nobody has begun", [done, open], repair, "UNINIALIZED", true],
  ["begun", [{ ...open, lateCount: 1 }], repair, "PENDING", true],
  ["done", [done], repair, "COMPLETE", false],
  ["done, and over with this list", [done], { ...repair, repeatType: "LIST" }, "COMPLETE", false],
  ["done, and the item starts over", [done], { ...repair, repeatType: "ITEM" }, "NONE", false],
  ["a follow-up that nobody planned", [{}], { isFollowUp: true }, "UNINIALIZED", true],
  ["a planned follow-up", [open], { isFollowUp: true }, "COMPLETE", false],
  ["a rule that names no list", [open], {}, "NONE", false],
])("corrective action: %s", (_, raised, variables, status, isBlocked) => {
  const item = itemWith(raised, variables);
  expect(getCorrectiveActionStatus(item)).toBe(status);
  expect(getRules(item).isBlocked).toBe(isBlocked);
  expect(checkHasPendingCorrectiveAction(item)).toBe(isBlocked);
  // The same case with an optional action never blocks, whatever its status.
  expect(getRules(itemWith(raised, variables, false)).isBlocked).toBe(false);
});

test("what another answer would undo", () => {
  const answered = { isDisplayed: true, completionTimestamp: 5, itemTemplate: { type: "CHECKMARK" } };
  // Starts from an item that does block and overrides one field at a time, so each false below is
  // due to that field alone.
  const blocks = (item: object) =>
    isBlockingConditionalDisplayTrigger({ conditionalItems: [{ ...answered, ...item }] });
  expect(blocks({})).toBe(true);
  expect(blocks({ isDisplayed: false })).toBe(false);
  expect(blocks({ systemRecorded: true })).toBe(false);
  expect(blocks({ itemTemplate: { type: "FORMULA" } })).toBe(false);
  expect(isBlockingConditionalDisplayTrigger({})).toBe(false);
  expect([
    isAuditing({ id: "ana" }, "ben"),
    isAuditing({ id: "ana" }, "ana"),
    isAuditing(null, "ben"),
  ]).toEqual([true, false, false]);
});
