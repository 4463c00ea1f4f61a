import { nowInSeconds } from "../core/time";
import { type Batch, type Connection, dbManager, markRows, type RowOf, updateRows } from "../database";
import { ItemResult as ItemResultTable } from "../database/entities/itemResults";
import { ItemType } from "../database/entities/itemTemplates";
import { withdrawCorrectiveActions } from "./correctiveActions/handleCorrectiveAction";

/** Marks items not applicable; their answers go. */
const markNA = (
  ids: readonly string[],
  personId: string | null,
  more: Pick<Partial<RowOf<typeof ItemResultTable>>, "completionTime" | "swept" | "systemRecorded"> = {},
): Batch =>
  updateRows(
    ItemResultTable,
    ids.map((id) => ({ id })),
    {
      resultId: null,
      resultDouble: null,
      resultText: null,
      isMarkedNA: 1,
      completionTime: nowInSeconds(),
      saverId: personId,
      personId,
      swept: 0,
      systemRecorded: 0,
      ...more,
    },
  );

interface Mark {
  readonly personId: string | null;
  readonly systemRecorded: number;
  /** That of the section's item. */
  readonly completionTime: number;
}

interface Below {
  readonly onlyIncomplete?: boolean;
  readonly skipReadOnly?: boolean;
  readonly skipCorrectiveActions?: boolean;
}

/** Every item below the given one: in its sub-list, in the corrective actions that it raised, and further down. */
async function getSublistItemIds(
  itemResultId: string,
  { onlyIncomplete = false, skipReadOnly = true, skipCorrectiveActions = false }: Below = {},
): Promise<readonly string[]> {
  const conditions = [
    "item.id <> ?1",
    onlyIncomplete && "item.completionTime IS NULL",
    skipReadOnly && `template.type NOT IN (${ItemType.Subtitle}, ${ItemType.Text})`,
  ];
  const rows = await dbManager.runReadQuery(
    `WITH RECURSIVE below(id) AS (
      SELECT ?1
      UNION SELECT item.id FROM below
      JOIN ItemResultSubListInstance link ON link.itemResultId = below.id
        ${skipCorrectiveActions ? "AND link.ruleActionId IS NULL" : ""}
      JOIN ItemResult item ON item.listInstanceId = link.listInstanceId)
    SELECT item.id FROM below JOIN ItemResult item ON item.id = below.id
    JOIN ItemTemplate template ON template.id = item.itemTemplateId
    WHERE ${conditions.filter(Boolean).join(" AND ")}`,
    [itemResultId],
  );
  return rows.map(({ id }) => String(id));
}

/**
 * What was marked with a section in the corrective actions below it. Such marks have the time of one in the section:
 * nobody marks an item here and one there within the same second.
 */
async function getMarksInActions(itemResultId: string): Promise<readonly string[]> {
  const own = await getSublistItemIds(itemResultId, { skipCorrectiveActions: true });
  const all = await getSublistItemIds(itemResultId);
  const rows = await dbManager.runReadQuery(
    `WITH own AS (SELECT value AS id FROM json_each(?1))
    SELECT id FROM ItemResult WHERE isMarkedNA = 1 AND id IN (SELECT value FROM json_each(?2)) AND id NOT IN own
      AND completionTime IN (SELECT completionTime FROM ItemResult WHERE isMarkedNA = 1 AND id IN own)`,
    [JSON.stringify([itemResultId, ...own]), JSON.stringify(all)],
  );
  return rows.map(({ id }) => String(id));
}

/** The sections around an item that are marked as a whole. */
async function getMarkedSections(itemResultId: string): Promise<readonly string[]> {
  const rows = await dbManager.runReadQuery(
    `WITH RECURSIVE around(id) AS (
      SELECT ?1
      UNION SELECT link.itemResultId FROM around JOIN ItemResult item ON item.id = around.id
      JOIN ItemResultSubListInstance link
        ON link.listInstanceId = item.listInstanceId AND link.ruleActionId IS NULL AND link.active = 1)
    SELECT item.id FROM around JOIN ItemResult item ON item.id = around.id
    WHERE item.id <> ?1 AND item.isMarkedNA = 1`,
    [itemResultId],
  );
  return rows.map(({ id }) => String(id));
}

/** Where no answer is left, no condition on one is met. */
const hideConditionalItems = (ids: readonly string[]): Batch => [
  [
    `UPDATE ItemResult SET isDisplayed = 0 WHERE id IN (SELECT value FROM json_each(?)) AND itemTemplateId IN (
      SELECT template.id FROM ItemTemplate template
      JOIN ItemTemplateConditionalDisplay display ON display.displayItemTemplateParentId = template.parentId
      WHERE display.active = 1 AND display.value IS NOT NULL)`,
    [JSON.stringify(ids)],
  ],
  markRows("ItemResult", ids),
];

/** What an answer has raised, and the device that measured it. */
async function clearBeside(ids: readonly string[], connection: Connection): Promise<Batch> {
  const repositories = connection.getRepositories("ItemResultHasItemFlag", "ItemResultHasPeripheral");
  const changes = { active: 0, updateTime: nowInSeconds() };
  for (const repository of repositories)
    await repository.updateWhere({ changes, where: { itemResultId: { in: ids }, active: 1 } });
  return repositories.flatMap((repository) => repository.getQueries());
}

/** The answer to one item of one list. */
export const ItemResult = {
  markNA,

  /**
   * Carries "not applicable" from a sub-list item into its list. What was answered there stays; taking the mark away
   * clears everything below, each item as if by itself. In corrective actions it takes back no more than the marks.
   */
  async getSublistNAUpdates(
    isMarkedNA: boolean,
    itemResultId: string,
    { personId, ...more }: Mark,
    connection: Connection,
  ): Promise<Batch> {
    if (isMarkedNA)
      return markNA(await getSublistItemIds(itemResultId, { onlyIncomplete: true }), personId, more);
    const ids = await getSublistItemIds(itemResultId, { skipCorrectiveActions: true });
    const all = await getSublistItemIds(itemResultId, { skipCorrectiveActions: true, skipReadOnly: false });
    const marked = await getMarksInActions(itemResultId);
    const repository = connection.getRepository("ItemResult");
    await repository.clearResult([...ids, ...marked]);
    return [
      ...repository.getQueries(),
      ...(await clearBeside(ids, connection)),
      ...hideConditionalItems(all),
      ...(await withdrawCorrectiveActions(ids, marked)),
    ];
  },

  /**
   * An item that is open again has the sections around it apply again. Their other answers stay, and what those called
   * for is to be done. Gives the sections too.
   */
  async getSectionsToReopen(
    itemResultId: string,
    connection: Connection,
  ): Promise<{ readonly statements: Batch; readonly sectionIds: readonly string[] }> {
    const sectionIds = await getMarkedSections(itemResultId);
    const repository = connection.getRepository("ItemResult");
    for (const id of sectionIds) await repository.clearResult(await getMarksInActions(id));
    return { statements: repository.getQueries(), sectionIds };
  },
};
