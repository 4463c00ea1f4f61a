/*
 * Works out what the answers of each begun list should lead to, and compares that with what the
 * database has stored. Rows are grouped by list and keyed by item name, then both sides become
 * objects of the same shape, compared as JSON text. One sentence comes out for each list that
 * differs.
 */
import { groupBy } from "../app/core/records/groupBy";
import type { Query } from "./edits";
import { FOOD, isProblem, LOG, MANY, RULES, type FoodItem } from "./templates";

/** Reads the food lists and logs that somebody has begun, submitted ones too. */
const READ_ITEMS = `SELECT list.id AS listId, list.listId AS kind, template.text AS name, item.resultDouble, item.isDisplayed,
    item.completionTime, (SELECT count(*) FROM ItemResultHasItemFlag flag
      WHERE flag.itemResultId = item.id AND flag.active = 1) AS flags
  FROM ListInstance list JOIN ItemResult item ON item.listInstanceId = list.id
  JOIN ItemTemplate template ON template.id = item.itemTemplateId
  WHERE list.listId IN (?, ?) AND list.active = 1 AND list.startTime IS NOT NULL`;

type Item = Readonly<Record<string, unknown>>;
type Items = Readonly<Record<FoodItem, Item>>;

/** What follows from the answers of a food list. */
const follow = ({ warmth, clean, oil }: Items) => {
  const isEachAnswered = warmth.completionTime !== null && clean.completionTime !== null;
  const problems = [isProblem("warmth", warmth.resultDouble), isProblem("clean", clean.resultDouble)];
  // An empty answer counts as 0 in the sum, and rounding to two decimals removes floating-point
  // remains: 0.1 + 0.2 gives 0.30000000000000004, then 0.3.
  return {
    sum: Math.round((Number(warmth.resultDouble) + Number(oil.resultDouble)) * 100) / 100,
    isReasonShown: clean.resultDouble === 0,
    hasManyProblems: isEachAnswered ? problems.filter(Boolean).length >= MANY : null,
  };
};

/**
 * Expected of logs, whose answers can lead to flags but to no sum, reason or verdict on many
 * problems.
 */
const NOTHING: ReturnType<typeof follow> = { sum: 0, isReasonShown: false, hasManyProblems: null };

const nameFlagged = (items: Items, isFlagged: (item: Item, name: string) => boolean) =>
  Object.entries(items).flatMap(([name, item]) => (isFlagged(item, name) ? [name] : []));

/**
 * Finds flags, formulas, conditional items and items answered from flags that contradict the other answers of their
 * list.
 */
export const findWrongConsequences = (query: Query): readonly string[] =>
  [...groupBy(query(READ_ITEMS, FOOD, LOG), ({ listId }) => String(listId))].flatMap(([listId, rows]) => {
    const items = Object.fromEntries(rows.map((row) => [row.name, row])) as Items;
    const { sum, problems, reason } = items;
    // The keys must stand in the same order as in `right`, and both flag lists follow the order of
    // `items`, or equal contents would give different text. A list without a `problems` item
    // counts as null.
    const stored = {
      flagged: nameFlagged(items, ({ flags }) => flags !== 0),
      sum: Number(sum.resultDouble),
      isReasonShown: reason.isDisplayed === 1,
      hasManyProblems: problems?.resultDouble == null ? null : problems.resultDouble === 1,
    };
    const right = JSON.stringify({
      flagged: nameFlagged(items, ({ resultDouble }, name) => name in RULES && isProblem(name, resultDouble)),
      ...(sum.kind === LOG ? NOTHING : follow(items)),
    });
    return JSON.stringify(stored) === right
      ? []
      : [`List ${listId} says ${JSON.stringify(stored)} for ${right}`];
  });
