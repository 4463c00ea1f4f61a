import { isBlockedSql } from "../app/listEngine/counts/itemFacts";
import { isCarriedMarkSql } from "../app/listEngine/itemsBelow";
import type { Query } from "./edits";
import { FOOD, isProblem, LOG, RULES } from "./templates";

/** Reads the items of food lists and logs whose answers can call for a corrective action. */
const READ_ITEMS = `SELECT item.id, template.text AS name, item.resultDouble, item.completionTime,
    list.completionTime IS NULL AS isOpen, ${isBlockedSql("item")} AS isBlocked,
    EXISTS (SELECT 1 FROM RuleHasEntity WHERE entityId = template.parentId AND active = 1) AS isRuled
  FROM ListInstance list JOIN ItemResult item ON item.listInstanceId = list.id
  JOIN ItemTemplate template ON template.id = item.itemTemplateId
  WHERE list.listId IN (?, ?) AND list.active = 1 AND template.text IN (${Object.keys(RULES)
    .map((name) => `'${name}'`)
    .join()})`;

/**
 * Reads an item's corrective actions, oldest first, and whether somebody has answered anything in or below them. The
 * link goes when the answer no longer calls for the action. It stays when somebody deletes the action or the whole list.
 */
const READ_ACTIONS = `SELECT list.createTime, list.completionTime, list.active, link.active AS isLinked,
    EXISTS (WITH RECURSIVE below(id) AS (
        SELECT list.id
        UNION SELECT link.listInstanceId FROM below JOIN ItemResult item ON item.listInstanceId = below.id
        JOIN ItemResultSubListInstance link ON link.itemResultId = item.id)
      SELECT 1 FROM below JOIN ItemResult item ON item.listInstanceId = below.id
      WHERE item.completionTime IS NOT NULL AND NOT ${isCarriedMarkSql("item")}) AS isBegun
  FROM ItemResultSubListInstance link JOIN ListInstance list ON list.id = link.listInstanceId
  WHERE link.itemResultId = ? AND link.ruleActionId IS NOT NULL ORDER BY list.createTime, link.createTime`;

/** Finds items whose corrective actions don't fit their answers, and those that keep their list from being submitted. */
export const findWrongActions = (query: Query): readonly string[] =>
  query(READ_ITEMS, FOOD, LOG).flatMap(({ id, name, resultDouble, completionTime, ...item }) => {
    const all = query(READ_ACTIONS, String(id));
    const linked = all.filter(({ isLinked }) => isLinked === 1);
    const actions = linked.filter(({ active }) => active === 1);
    const open = actions.filter((action) => action.completionTime === null);
    const { required, repeats } = RULES[String(name) as keyof typeof RULES];
    const isSettled = actions.some(
      (action) =>
        action.completionTime === null ||
        !repeats ||
        // The clock of the device may have been set right between its answer and the submission of the action.
        Math.max(Number(action.completionTime), Number(action.createTime)) >= Number(completionTime),
    );
    const isDeleted = linked.length > actions.length;
    const isWrong = isProblem(String(name), resultDouble);
    const isRuled = item.isRuled === 1;
    const isShown = isRuled && open.at(-1) === actions.at(-1);
    const inOpenList = {
      // Two people may have begun two of them. Then both stay, and the item shows the newest.
      [`has ${open.length} open actions`]:
        isRuled && open.length > 1 && open.some(({ isBegun }) => isBegun === 0),
      "is blocked by an action that it doesn't show": item.isBlocked === 1 && !isShown,
      "has an action for a good answer":
        isRuled && !isWrong && open.some(({ isBegun }) => !required || isBegun === 0),
      "has lost an action that somebody has begun":
        isRuled &&
        required &&
        open.length === 0 &&
        all.some(({ isLinked, isBegun }) => isLinked === 0 && isBegun === 1),
    };
    const faults = {
      ...(item.isOpen === 1 && inOpenList),
      "has no action for its answer": isRuled && isWrong && !isSettled && !isDeleted,
    };
    return Object.entries(faults).flatMap(([fault, isThere]) =>
      isThere ? [`Item ${String(id)}, ${String(name)} ${String(resultDouble)}, ${fault}`] : [],
    );
  });
