import { ItemType, ItemTypeEnum } from "../../database/entities/itemTemplates";
import { fromRuleActionsSql } from "../correctiveActions/raisedLists";
import { ITEM_SCORE_MAP } from "../itemTypes";

/** Types of items that nobody answers. */
export const READ_ONLY_TYPES: readonly number[] = [ItemType.Subtitle, ItemType.Text, ItemType.Formula];

/**
 * SQL: whether an item doesn't apply. Answers from before the column existed do so when they are complete without a
 * value.
 */
export const isMarkedNASql = (item: string): string =>
  `CASE WHEN ${item}.isMarkedNA IS NOT NULL THEN ${item}.isMarkedNA <> 0
    ELSE ${item}.completionTime IS NOT NULL AND coalesce(${item}.resultDouble, '') = '' AND ${item}.resultId IS NULL
      AND coalesce(${item}.resultText, '') = '' END`;

/** SQL: whether the list that an item shows as its corrective action is required and open. */
const isRequiredAndOpenSql = (item: string, raised: string) => `EXISTS (
  SELECT 1 ${fromRuleActionsSql(`(SELECT parentId FROM ItemTemplate WHERE id = ${item}.itemTemplateId)`)}
    AND action.required = 1 AND json_valid(action.variables)
    AND CASE WHEN action.variables ->> 'isFollowUp'
      THEN coalesce(${raised}.incompleteCount, 0) + coalesce(${raised}.lateCount, 0) + coalesce(${raised}.onTimeCount, 0) = 0
      ELSE ${raised}.completionTime IS NULL AND action.variables ->> 'listTemplateId' <> '' END)`;

/**
 * SQL: whether the corrective action that the item shows, which is the newest one, is required and open. A follow-up is
 * done as soon as its list has any items.
 */
export const isBlockedSql = (item: string): string =>
  `coalesce((SELECT ${isRequiredAndOpenSql(item, "raised")} FROM ItemResultSubListInstance raisedBy
    JOIN ListInstance raised ON raised.id = raisedBy.listInstanceId AND raised.active = 1
    WHERE raisedBy.itemResultId = ${item}.id AND raisedBy.ruleActionId IS NOT NULL AND raisedBy.active = 1
    ORDER BY raised.createTime DESC, raised.id DESC LIMIT 1), 0)`;

/** SQL: the list of a sub-list item. Of several attempts the newest link counts. */
export const currentSubListSql = (item: string): string =>
  `(SELECT link.listInstanceId FROM ItemResultSubListInstance link
    WHERE link.itemResultId = ${item}.id AND link.ruleActionId IS NULL AND link.active = 1
    ORDER BY link.createTime DESC, link.id LIMIT 1)`;

const { SubList, MultipleChoice } = ItemType;
const SCORED = Object.keys(ITEM_SCORE_MAP).map((name) => ItemTypeEnum[name as keyof typeof ITEM_SCORE_MAP]);
const SCORED_BY_NUMBER = SCORED.filter((type) => type !== MultipleChoice);

const itemScore = (value: string, condition = "") =>
  `(SELECT ${value} FROM ItemScore WHERE ItemScore.itemTemplateId = item.itemTemplateId AND ItemScore.active = 1 ${condition})`;

const score = `CASE
  WHEN template.type IN (${SCORED_BY_NUMBER.join()}) THEN ${itemScore("score", "AND ItemScore.resultDouble = item.resultDouble LIMIT 1")}
  WHEN template.type = ${MultipleChoice} THEN ${itemScore("score", "AND ItemScore.resultId = item.resultId LIMIT 1")}
  WHEN template.type = ${SubList} THEN (SELECT ListInstance.score FROM ListInstance WHERE ListInstance.id = ${currentSubListSql("item")}) END`;

const maxPossibleScore = `CASE
  WHEN template.type IN (${SCORED.join()}) THEN ${itemScore("max(score)")}
  WHEN template.type = ${SubList} THEN (SELECT ListInstance.maxPossibleScore FROM ListInstance WHERE ListInstance.id = ${currentSubListSql("item")}) END`;

const SCORES = `${isMarkedNASql("item")} AS isMarkedNA, ${score} AS score, ${maxPossibleScore} AS maxPossibleScore,`;

/**
 * SQL: what counting needs to know of each item. This is the only place that decides what is late, blocked or not
 * applicable.
 */
export const itemFactsSql = (listIds: string, more = ""): string =>
  `SELECT ${more} item.id, item.listInstanceId,
    coalesce(item.isDisplayed, 1) <> 0 AND template.type NOT IN (${READ_ONLY_TYPES.join()}) AS isAsked,
    template.type IN (${READ_ONLY_TYPES.join()}) AS isReadOnly,
    item.completionTime IS NOT NULL AS isComplete,
    coalesce(item.completionTime > list.deadline, 0) AS isLate,
    coalesce(item.swept, 0) <> 0 AS isSwept,
    coalesce(template.required, 0) <> 0 AS isRequired,
    ${isBlockedSql("item")} AS isBlocked
  FROM ItemResult item
  JOIN ListInstance list ON list.id = item.listInstanceId
  JOIN ItemTemplate template ON template.id = item.itemTemplateId
  WHERE item.active = 1 AND item.listInstanceId IN (${listIds})`;

/**
 * Rounded, since a sum of fractions depends on their order. Two devices must get the same number, or they would correct
 * each other for ever.
 */
const sumOf = (column: string) =>
  `round(sum(coalesce(${column}, 0)) FILTER (WHERE isAsked AND score IS NOT NULL AND NOT isMarkedNA), 6)`;

/** SQL conditions for items that are not settled. */
export const OPEN_ITEMS = {
  blocked: "isAsked AND isBlocked",
  incomplete: "isAsked AND NOT isComplete",
  pending: "isAsked AND isRequired AND NOT isComplete",
  unswept: "isAsked AND isComplete AND NOT isSwept",
} as const;

const countOf = (condition: string) => `count(*) FILTER (WHERE ${condition})`;

/** Counts that are not stored with the list. */
const OPEN_COUNTS = `${countOf("NOT isAsked")} AS ignored, ${countOf(OPEN_ITEMS.blocked)} AS blocked,
  ${countOf(OPEN_ITEMS.pending)} AS pending`;

/** SQL: one row with all counts of the list whose id is the first value. */
export const COUNTED_SQL = `SELECT count(*) AS items,
    ${countOf(OPEN_ITEMS.incomplete)} AS incomplete,
    ${countOf("isAsked AND isComplete AND isLate")} AS late,
    ${countOf("isAsked AND isComplete AND NOT isLate")} AS onTime,
    ${countOf(OPEN_ITEMS.unswept)} AS unswept,
    ${OPEN_COUNTS}, ${sumOf("score")} AS score, ${sumOf("maxPossibleScore")} AS maxPossibleScore
  FROM facts`;

/** MATERIALIZED, so that the facts are computed once, although the counts use them often. */
export const WITH_FACTS = `WITH facts AS MATERIALIZED (${itemFactsSql("?1", SCORES)})`;

/** SQL: the same row for a list that was counted just now, mostly from the stored counts. */
export const STORED_COUNTS_SQL = `WITH facts AS MATERIALIZED (${itemFactsSql("?1")})
  SELECT list.incompleteCount AS incomplete, list.lateCount AS late, list.onTimeCount AS onTime,
    list.unsweptCount AS unswept, list.score, list.maxPossibleScore, list.startTime, list.completionTime,
    list.updateTime, open.*
  FROM ListInstance list, (SELECT ${OPEN_COUNTS} FROM facts) open WHERE list.id = ?1`;
