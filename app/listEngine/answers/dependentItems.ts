import { type Batch, type SqlStatement, updateRow } from "../../database";
import { ItemResult } from "../../database/entities/itemResults";
import { ItemType } from "../../database/entities/itemTemplates";
import { byPlaceholder, formulaResult, type FormulaRow } from "../formulas/formula";
import { compare, OPERATOR_TYPES_RAW } from "../operators";
import type { DependentChanges } from "./types";

// Items that follow from other answers of their list: those shown only under a condition, and formulas.

interface Condition {
  readonly id: string;
  readonly isDisplayed: number | null;
  readonly operator: number | null;
  readonly value: string | null;
  /** The item whose answer decides; null when the list has no such item. */
  readonly triggerId: string | null;
  readonly resultDouble: number | null;
}

const readConditions = (
  listId: string,
) => `SELECT item.id, item.isDisplayed, display.operator, display.value, trigger.id AS triggerId,
    trigger.resultDouble
  FROM ItemResult item JOIN ItemTemplate template ON template.id = item.itemTemplateId
  JOIN ItemTemplateConditionalDisplay display
    ON display.displayItemTemplateParentId = template.parentId AND display.active = 1
  LEFT JOIN ItemResult trigger ON trigger.id = (SELECT asked.id FROM ItemResult asked
    JOIN ItemTemplate question ON question.id = asked.itemTemplateId
    WHERE asked.listInstanceId = item.listInstanceId AND asked.active = 1
      AND question.parentId = display.conditionalItemTemplateParentId LIMIT 1)
  WHERE item.listInstanceId = ${listId} AND item.active = 1`;

/** SQL: all items of a list that has a formula, and none of any other. */
const readFormulas = (listId: string) => `WITH items AS MATERIALIZED (
    SELECT item.id, item.resultDouble, item.resultText, item.isDisplayed, item.isMarkedNA, item.completionTime,
      item.sortOrder, template.id AS itemTemplateId, template.parentId AS itemTemplateParentId,
      template.type AS itemTemplateType, template.resultFormula, template.formulaOutputFormat
    FROM ItemResult item JOIN ItemTemplate template ON template.id = item.itemTemplateId
    WHERE item.listInstanceId = ${listId} AND item.active = 1)
  SELECT * FROM items WHERE EXISTS (SELECT 1 FROM items WHERE itemTemplateType = ${ItemType.Formula}) ORDER BY sortOrder`;

interface ListItem extends FormulaRow {
  readonly id: string;
  readonly resultText: string | null;
  readonly isMarkedNA: number | null;
  readonly completionTime: number | null;
  readonly itemTemplateId: string;
}

/** Whether an item is shown, by the answer of the item that decides. */
export function checkMeetsDisplayCondition(
  trigger: { readonly resultDouble?: number | null } | null | undefined,
  operator: string | null | undefined,
  conditionValue: string | number | null | undefined,
): boolean {
  if (!trigger || conditionValue == null) return true;
  return trigger.resultDouble != null && compare(trigger.resultDouble, operator, Number(conditionValue));
}

/** For each item with conditions, whether it is shown. All its conditions have to be met. */
function findConditionalItems(conditions: readonly Condition[]): ReadonlyMap<string, boolean> {
  const shown = new Map<string, boolean>();
  for (const { id, triggerId, resultDouble, operator, value } of conditions) {
    const trigger = triggerId === null ? null : { resultDouble };
    const isMet = checkMeetsDisplayCondition(trigger, OPERATOR_TYPES_RAW[operator ?? -1], value);
    shown.set(id, isMet && shown.get(id) !== false);
  }
  for (const { id, isDisplayed } of conditions) if (shown.get(id) === (isDisplayed !== 0)) shown.delete(id);
  return shown;
}

/** The rows of the two statements below. */
export interface FollowingRows {
  readonly conditions: Condition;
  readonly items: ListItem;
}

const statements = (listId: string, id: string): Readonly<Record<keyof FollowingRows, SqlStatement>> => ({
  conditions: [readConditions(listId), [id]],
  items: [readFormulas(listId), [id]],
});

/** Statements that read the dependent items in the list of this item. */
export const readDependentItems = (itemResultId: string) =>
  statements("(SELECT listInstanceId FROM ItemResult WHERE id = ?1)", itemResultId);

export const readItemsOfList = (listInstanceId: string) => statements("?1", listInstanceId);

export interface ItemsToFollow {
  readonly conditions: readonly Condition[];
  readonly items: readonly ListItem[];
}

interface NewAnswer {
  readonly id: string;
  readonly resultDouble: number | null;
}

/** The conditions with new answers, by the ids of their items. */
const withAnswers = (
  conditions: readonly Condition[],
  answers: ReadonlyMap<string | null, number | null | undefined>,
): readonly Condition[] =>
  conditions.map((condition) => {
    const resultDouble = answers.get(condition.triggerId);
    return resultDouble === undefined ? condition : { ...condition, resultDouble };
  });

/**
 * A formula can show or hide others, which then have another result. The number is even, so that formulas that hide each
 * other come to rest: devices would send each other changes for ever.
 */
const MOST_ROUNDS = 4;

/**
 * Works out which items are shown and what the formulas give. `answer` is about to be written, and replaces the stored
 * one.
 */
function follow({ conditions, items }: ItemsToFollow, time: number, answer?: NewAnswer) {
  // A formula that was marked as not applicable with its section stays so until something is answered there.
  const isAnswered =
    answer !== undefined ||
    items.some(
      (row) => row.itemTemplateType !== ItemType.Formula && row.completionTime !== null && !row.isMarkedNA,
    );
  let known = withAnswers(conditions, new Map(answer && [[answer.id, answer.resultDouble]]));
  for (let round = 1; ; round += 1) {
    const shown = findConditionalItems(known);
    const rows = items.map((row) => ({
      ...row,
      ...(row.id === answer?.id && { resultDouble: answer.resultDouble }),
      ...(shown.has(row.id) && { isDisplayed: Number(shown.get(row.id)) }),
    }));
    const named = byPlaceholder(rows);
    const results = rows
      .filter((row) => row.itemTemplateType === ItemType.Formula && (isAnswered || !row.isMarkedNA))
      .map((row) => ({ row, changes: formulaResult(row, named, time) }));
    const next = withAnswers(
      known,
      new Map(results.map(({ row, changes }) => [row.id, changes.resultDouble])),
    );
    const isSettled = next.every(({ resultDouble }, at) => resultDouble === known[at]?.resultDouble);
    if (isSettled || round === MOST_ROUNDS) return { shown, results };
    known = next;
  }
}

type Followed = ReturnType<typeof follow>;

/** An item that is shown or hidden keeps its time: nobody has changed its answer. */
const write = ({ shown, results }: Followed): Batch => [
  ...[...shown].flatMap(([id, isShown]) => updateRow(ItemResult, { id, isDisplayed: Number(isShown) })),
  ...results.flatMap(({ row, changes }) => updateRow(ItemResult, { id: row.id, ...changes })),
];

export function followAnswer(
  items: ItemsToFollow,
  { listInstanceId, ...answer }: NewAnswer & { readonly listInstanceId: string },
  time: number,
): DependentChanges {
  const followed = follow(items, time, answer);
  const { shown, results } = followed;
  return {
    statements: write(followed),
    shownIds: [...shown.keys()].filter((id) => results.every(({ row }) => row.id !== id)),
    formulas: results.map(({ row: { id, isDisplayed, itemTemplateId, formulaOutputFormat }, changes }) => ({
      ...changes,
      formulaOutputFormat,
      id,
      listInstanceId,
      isDisplayed,
      isMarkedNA: false,
      systemRecorded: true,
      itemTemplate: { id: itemTemplateId, type: ItemType.Formula, itemTemplateFlagConditionSetId: null },
    })),
  };
}

/**
 * Brings dependent items in line with answers from other devices. Only differences are written, or two devices would
 * send each other changes for ever.
 */
export function followReceived(items: ItemsToFollow, time: number): Batch {
  const { shown, results } = follow(items, time);
  const differing = results.filter(
    ({ row, changes: { resultDouble = row.resultDouble, resultText = row.resultText } }) =>
      resultDouble !== row.resultDouble || resultText !== row.resultText,
  );
  return write({ shown, results: differing });
}
