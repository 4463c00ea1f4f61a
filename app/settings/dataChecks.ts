import { dbManager, type SqlStatement } from "../database";
import { ItemType } from "../database/entities/itemTemplates";
import { outdatedListTemplatesQuery } from "../sync/engine/outdatedListTemplates";

// Each query finds rows that refer to missing data. No rows mean that the data is complete.

export const missingTemplatesQuery: SqlStatement = [
  `SELECT ItemResult.id, ItemResult.listInstanceId, ItemResult.itemTemplateId FROM ItemResult
  LEFT JOIN ItemTemplate ON ItemTemplate.id = ItemResult.itemTemplateId
  WHERE ItemResult.active = 1 AND ItemTemplate.id IS NULL`,
];

export const missingSubListsQuery: SqlStatement = [
  `SELECT ItemResult.id, ItemResult.listInstanceId FROM ItemResult
  JOIN ItemTemplate ON ItemTemplate.id = ItemResult.itemTemplateId
  WHERE ItemResult.active = 1 AND ItemTemplate.type = ? AND NOT EXISTS (
    SELECT 1 FROM ItemResultSubListInstance AS link
    JOIN ListInstance ON ListInstance.id = link.listInstanceId
    WHERE link.itemResultId = ItemResult.id AND link.ruleActionId IS NULL)`,
  [ItemType.SubList],
];

/** Counts the missing parts in the lists of the open location. */
export const countMissingParts = async (): Promise<number> => {
  let count = 0;
  for (const [sql, values] of [missingTemplatesQuery, missingSubListsQuery, outdatedListTemplatesQuery])
    count += (await dbManager.runReadQuery(sql, values)).length;
  return count;
};
