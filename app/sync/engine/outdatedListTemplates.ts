import { logSyncDown } from "../../core/logging";
import type { Connection, SqlStatement } from "../../database";

/**
 * Finds list templates that lack rows: the number of their items differs from that of the entries from which lists are
 * made. Lists from such a template are incomplete.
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

/** Logs such templates for support after rows of these tables have come. */
export const reportOutdatedListTemplates = async (
  connection: Connection,
  syncedTables: readonly string[],
): Promise<void> => {
  if (!syncedTables.some((table) => TABLES.includes(table))) return;
  const outdated = await connection.executeSql([outdatedListTemplatesQuery]);
  if (outdated.length > 0) logSyncDown("OUTDATED_LIST_TEMPLATES", { json: JSON.stringify(outdated) });
};
