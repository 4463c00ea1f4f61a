import { logSyncDown } from "../../core/logging";
import type { Connection, SqlStatement } from "../../database";

/**
 * List templates whose items and the entries from which new lists are made differ in number: rows of one of the two
 * have not come. Such a template makes incomplete lists.
 */
export const outdatedListTemplatesQuery: SqlStatement = [
  `SELECT ListTemplateHasItemTemplate.listTemplateId AS id,
    COUNT(AdHocItemTemplate.itemTemplateId) AS ahitCount, COUNT(ItemTemplate.id) AS itCount
  FROM ItemTemplate
  LEFT JOIN AdHocItemTemplate ON AdHocItemTemplate.itemTemplateId = ItemTemplate.id
  LEFT JOIN ListTemplateHasItemTemplate ON ItemTemplate.parentId = ListTemplateHasItemTemplate.parentItemTemplateId
  WHERE ItemTemplate.active = 1 AND ListTemplateHasItemTemplate.listTemplateId IS NOT NULL
  GROUP BY ListTemplateHasItemTemplate.listTemplateId HAVING ahitCount <> itCount`,
];

const TABLES = ["AdHocItemTemplate", "ItemTemplate", "ListTemplateHasItemTemplate"];

/** Notes them for support once rows of these tables have come. */
export const reportOutdatedListTemplates = async (
  connection: Connection,
  syncedTables: readonly string[],
): Promise<void> => {
  if (!syncedTables.some((table) => TABLES.includes(table))) return;
  const outdated = await connection.executeSql([outdatedListTemplatesQuery]);
  if (outdated.length > 0) logSyncDown("OUTDATED_LIST_TEMPLATES", { json: JSON.stringify(outdated) });
};
