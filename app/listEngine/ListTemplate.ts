/*
 * Reads what a list needs from its template and refuses to go on when the template's items are
 * absent from the local database. Both validations run a query that looks for a template without
 * active items and pass a positive result to one failing function. The second one first finds the
 * template through the corrective action that called for the list.
 */
import { getId } from "../core/globalId";
import { logError } from "../core/logging";
import { dbManager } from "../database";
import { ERRORS } from "./constants";

/** The fields of a list's template that its lists need. */
export interface TemplateOfList {
  readonly id: string;
  readonly listType: string | null;
  readonly hideComplete: number | null;
}

/**
 * The argument becomes part of the SQL text, so it has to be a placeholder such as "?", with the
 * id itself bound as a parameter.
 */
export const templateOfListSql = (listInstanceId: string): string =>
  `SELECT template.id, template.listType, template.hideComplete
    FROM ListInstance list JOIN ListTemplate template ON template.id = list.listId WHERE list.id = ${listInstanceId}`;

async function findByListInstanceId(listInstanceId: string): Promise<TemplateOfList | null> {
  const [row] = await dbManager.runReadQuery<TemplateOfList>(templateOfListSql("?"), [listInstanceId]);
  return row ?? null;
}

/**
 * Takes an SQL expression such as a column of the outer query, not an id. Inactive entries don't
 * count, so a template with nothing but inactive ones has no items.
 */
const hasNoItems = (listTemplateId: string) =>
  `NOT EXISTS (SELECT 1 FROM AdHocItemTemplate entry WHERE entry.listTemplateId = ${listTemplateId} AND entry.active = 1)`;

/** Whether the template, or one that stands below it, came to this device without its items. */
async function hasMissingTemplates(listTemplateId: string): Promise<boolean> {
  // The first half tests the template itself, the second the ends of its active edges; edges that
  // start from those ends aren't followed. One row from either half is enough.
  const rows = await dbManager.runReadQuery(
    `SELECT 1 FROM ListTemplate template
        WHERE template.id = lower(?1) AND template.active = 1 AND ${hasNoItems("template.id")}
      UNION ALL
      SELECT 1 FROM ListTemplateEdge edge
        WHERE edge.startListTemplateId = lower(?1) AND edge.active = 1 AND ${hasNoItems("edge.endListTemplateId")}
      LIMIT 1`,
    [listTemplateId],
  );
  return rows.length > 0;
}

/** A corrective action that repeats as a list needs that list's items as soon as it is finished. */
async function correctiveActionSourceHasMissingTemplates(listInstanceId: string): Promise<boolean> {
  // The CASE keeps the JSON operator away from malformed variables, which would otherwise make the
  // whole query fail.
  const [row] = await dbManager.runReadQuery(
    `SELECT action.variables ->> 'listTemplateId' AS listTemplateId
      FROM ItemResultSubListInstance link JOIN RuleAction action ON action.id = link.ruleActionId
      WHERE link.listInstanceId = ? AND link.active = 1
        AND CASE WHEN json_valid(action.variables) THEN action.variables ->> 'repeatType' END = 'LIST'
      LIMIT 1`,
    [listInstanceId],
  );
  // No matching link, or an action without a listTemplateId, gives null and so counts as nothing
  // missing.
  const listTemplateId = row?.listTemplateId ? getId(String(row.listTemplateId)) : null;
  return listTemplateId !== null && hasMissingTemplates(listTemplateId);
}

/**
 * The log gets the message with the id, while the caller gets the same error constant from both
 * validations.
 */
function fail(message: string): never {
  logError(message);
  throw new Error(ERRORS.MISSING_ITEM_TEMPLATES);
}

export const ListTemplate = {
  ERRORS,
  findByListInstanceId,
  hasMissingTemplates,
  correctiveActionSourceHasMissingTemplates,

  /** Fails if a new list would be made without its items. */
  async validateItemTemplates(listTemplateId: string): Promise<void> {
    if (await hasMissingTemplates(listTemplateId)) fail(`MISSING ITEM TEMPLATES ON LIST: ${listTemplateId}`);
  },

  async validateItemTemplatesOnSourceListTemplate(listInstanceId: string): Promise<void> {
    if (await correctiveActionSourceHasMissingTemplates(listInstanceId))
      fail(`MISSING ITEM TEMPLATES ON CORRECTIVE ACTION LIST: ${listInstanceId}`);
  },
};
