import { ItemType } from "../../database/entities/itemTemplates";
import { expression, type TypeMapping } from "../execution/mapping";
import { raw, type Sql, sql } from "../execution/sql";

const { Subtitle, Text, Formula } = ItemType;

/** Counts the items that somebody has to answer: those on show that are not there only to be read. */
const count = (condition: Sql) =>
  expression(
    (
      list,
    ) => sql`(SELECT count(*) FROM ItemResult item JOIN ItemTemplate template ON template.id = item.itemTemplateId
      WHERE item.listInstanceId = ${list}.id AND item.active = 1 AND coalesce(item.isDisplayed, 1) = 1
        AND template.type NOT IN (${raw([Subtitle, Text, Formula].join())}) AND ${condition})`,
  );

/** A required corrective action is still open. A follow-up list is done as soon as it holds anything. */
const isBlocked = raw(`EXISTS (SELECT 1 FROM ItemResultSubListInstance link
  JOIN RuleAction action ON action.id = link.ruleActionId JOIN ListInstance raised ON raised.id = link.listInstanceId
  WHERE link.itemResultId = item.id AND link.active = 1 AND raised.active = 1 AND action.required = 1
    AND CASE WHEN json_valid(action.variables) AND action.variables ->> 'isFollowUp'
      THEN coalesce(raised.incompleteCount, 0) + coalesce(raised.lateCount, 0) + coalesce(raised.onTimeCount, 0) = 0
      ELSE raised.completionTime IS NULL END)`);

/** What the submit button follows, counted from the items whenever it is read. */
export const itemCountTypes = {
  ListInstanceItemCounts: {
    table: "ListInstance",
    fields: {
      blockedCount: count(isBlocked),
      incompleteCount: count(raw("item.completionTime IS NULL")),
      pendingCount: count(raw("item.completionTime IS NULL AND template.required = 1")),
      unsweptCount: count(raw("item.completionTime IS NOT NULL AND coalesce(item.swept, 0) = 0")),
    },
  },
} satisfies Record<string, TypeMapping>;
