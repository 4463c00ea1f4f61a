import { ItemType } from "../../database/entities/itemTemplates";
import { RuleActionType } from "../../database/entities/rules";
import { isCarriedMarkSql } from "../itemsBelow";
import type { RaisedListRow } from "./types";

/** SQL: the corrective actions in the present rules of an item, as `action`. Its row shows no others. */
export const fromRuleActionsSql = (itemParentId: string): string =>
  `FROM RuleHasEntity applied JOIN Rule rule ON rule.id = applied.ruleId AND rule.active = 1
    JOIN RuleAction action ON action.ruleId = rule.id AND action.active = 1
      AND action.type = ${RuleActionType.CorrectiveAction}
    WHERE applied.entityId = ${itemParentId} AND applied.entityType = 0 AND applied.active = 1`;

/** SQL: of several such actions, the one that was changed last decides. */
export const ruleActionSql = (columns: string, itemParentId: string): string =>
  `SELECT ${columns} ${fromRuleActionsSql(itemParentId)} ORDER BY action.updateTime DESC, action.id LIMIT 1`;

const { SubList, Subtitle, Text, Formula } = ItemType;

/**
 * SQL: whether somebody has begun a corrective action: its items, those in its sections, or an action below it. What the
 * system has filled in doesn't count, nor what was marked as not applicable together with a section above. A follow-up
 * is begun when it is planned, which puts it among the other lists.
 */
export const isBegunSql = (list: string): string =>
  `(${list}.isTopLevel = 1 OR EXISTS (
    WITH RECURSIVE below(id) AS (
      SELECT ${list}.id
      UNION SELECT link.listInstanceId FROM below JOIN ItemResult item ON item.listInstanceId = below.id
      JOIN ItemResultSubListInstance link ON link.itemResultId = item.id AND link.active = 1)
    SELECT 1 FROM below JOIN ItemResult item ON item.listInstanceId = below.id AND item.active = 1
    JOIN ItemTemplate template ON template.id = item.itemTemplateId
    WHERE item.completionTime IS NOT NULL AND coalesce(item.systemRecorded, 0) = 0 AND NOT ${isCarriedMarkSql("item")}
      AND template.type NOT IN (${[Subtitle, Text, Formula].join()})
      AND (template.type <> ${SubList} OR item.isMarkedNA = 1)))`;

/** SQL: the lists that rules have called for at these items, newest first. A row shows the first one that is active. */
export const raisedListsSql = (itemResultIds: string): string =>
  `SELECT link.itemResultId, link.id AS linkId, link.ruleActionId, list.id, list.completionTime, list.onTimeCount, list.lateCount,
      list.incompleteCount, list.active AS isActive, link.active AS isLinked, list.createTime, list.updateTime,
      coalesce(action.required, 0) AS isRequired, ${isBegunSql("list")} AS isBegun
    FROM ItemResultSubListInstance link JOIN ListInstance list ON list.id = link.listInstanceId
    LEFT JOIN RuleAction action ON action.id = link.ruleActionId
    WHERE link.itemResultId IN (${itemResultIds}) AND link.ruleActionId IS NOT NULL
    ORDER BY list.createTime DESC, list.id DESC`;

/** Whether an item still has such a list: nobody has deleted it, and no answer has taken it back. */
export const isPresent = ({ isActive, isLinked }: RaisedListRow): boolean => isActive === 1 && isLinked === 1;

export const isOpen = (list: RaisedListRow): boolean => isPresent(list) && list.completionTime === null;

/** A corrective action that has to be done and that somebody has begun isn't taken back. */
export const isKept = ({ isRequired, isBegun }: RaisedListRow): boolean => isRequired === 1 && isBegun === 1;
