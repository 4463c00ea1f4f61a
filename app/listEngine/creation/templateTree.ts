import { groupBy } from "../../core/records/groupBy";
import { dbManager } from "../../database";
import { permanentAssignmentOf } from "../permanentAssignment";

/** An item for which a new list needs a row. */
export interface ItemToCreate {
  readonly listTemplateId: string;
  readonly itemTemplateId: string;
  /** Shared by all versions of the item. */
  readonly parentId: string;
  readonly type: number;
  readonly sortOrder: number | null;
  /** The permanent assignment of this item, which holds for all lists. */
  readonly assignmentId: string | null;
  /** For a sub-list item: the template of its list. */
  readonly subListTemplateId: string | null;
  readonly naType: number | null;
  readonly usePreviousResult: number | null;
  readonly numberOfDisplayCriteria: number;
  readonly resultFormula: string | null;
  readonly formulaOutputFormat: string | null;
}

interface ListToCreate {
  readonly id: string;
  readonly companyId: string | null;
  readonly hideComplete: number | null;
  readonly useForScoring: number | null;
}

export interface TemplateTree {
  readonly lists: ReadonlyMap<string, ListToCreate>;
  /** The items of each list template, in their order. */
  readonly items: ReadonlyMap<string, readonly ItemToCreate[]>;
  readonly isOutOfOrderEnabled: boolean;
}

/** SQL: the list template and all templates below it. */
const REACHED = `WITH RECURSIVE reached(id) AS (
    SELECT ?1
    UNION SELECT template.subListTemplateId FROM reached
    JOIN AdHocItemTemplate entry ON entry.listTemplateId = reached.id AND entry.active = 1
    JOIN ItemTemplate template ON template.id = entry.itemTemplateId
    WHERE template.subListTemplateId IS NOT NULL)`;

const READ_LISTS = `${REACHED} SELECT id, companyId, hideComplete, useForScoring FROM ListTemplate WHERE id IN reached`;

const READ_ITEMS = `${REACHED} SELECT entry.listTemplateId, template.id AS itemTemplateId, template.parentId, template.type,
    coalesce(entry.sortOrder, template.sortOrder) AS sortOrder, template.subListTemplateId, template.naType,
    template.usePreviousResult, template.resultFormula, template.formulaOutputFormat,
    ${permanentAssignmentOf("template.parentId")} AS assignmentId,
    (SELECT count(*) FROM ItemTemplateConditionalDisplay
      WHERE displayItemTemplateParentId = template.parentId AND active = 1) AS numberOfDisplayCriteria
  FROM AdHocItemTemplate entry JOIN ItemTemplate template ON template.id = entry.itemTemplateId
  WHERE entry.active = 1 AND entry.listTemplateId IN reached
  ORDER BY coalesce(entry.sortOrder, template.sortOrder), template.id`;

const READ_TOGGLE = "SELECT 1 FROM FeatureToggle WHERE uniqueId = 'OUT_OF_ORDER' AND activated = 1";

/** Reads all that new lists are made from at once, however deep the templates are nested. */
export async function readTemplateTree(listTemplateId: string): Promise<TemplateTree> {
  const { lists, items, toggles } = await dbManager.connections.read.readTogether<{
    lists: ListToCreate;
    items: ItemToCreate;
    toggles: object;
  }>({
    lists: [READ_LISTS, [listTemplateId]],
    items: [READ_ITEMS, [listTemplateId]],
    toggles: [READ_TOGGLE],
  });
  return {
    lists: new Map(lists.map((list) => [list.id, list])),
    items: groupBy(items, (item) => item.listTemplateId),
    isOutOfOrderEnabled: toggles.length > 0,
  };
}

/** The items of one list template, without those of its sub-lists. */
export async function getItemsToCreate(listTemplateId: string): Promise<readonly ItemToCreate[]> {
  return (await readTemplateTree(listTemplateId)).items.get(listTemplateId) ?? [];
}
