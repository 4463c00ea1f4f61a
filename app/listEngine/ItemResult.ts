import { nowInSeconds } from "../core/time";
import { type Batch, type Connection, dbManager, markRows, type RowOf, updateRows } from "../database";
import { ItemResult as ItemResultTable } from "../database/entities/itemResults";
import { ItemType } from "../database/entities/itemTemplates";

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

/** Every item below the given one: in its sub-list, in the corrective actions that it raised, and further down. */
async function getSublistItemIds(
  itemResultId: string,
  onlyIncomplete = false,
  skipReadOnly = true,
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
      JOIN ItemResult item ON item.listInstanceId = link.listInstanceId)
    SELECT item.id FROM below JOIN ItemResult item ON item.id = below.id
    JOIN ItemTemplate template ON template.id = item.itemTemplateId
    WHERE ${conditions.filter(Boolean).join(" AND ")}`,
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

/** The answer to one item of one list. */
export const ItemResult = {
  markNA,
  getSublistItemIds,

  /**
   * Carries "not applicable" from a sub-list item into its list. What was answered there stays; taking the mark away
   * clears everything below.
   */
  async getSublistNAUpdates(
    isMarkedNA: boolean,
    itemResultId: string,
    personId: string | null,
    systemRecorded: number,
    connection: Connection,
  ): Promise<Batch> {
    const ids = await getSublistItemIds(itemResultId, isMarkedNA);
    if (isMarkedNA) return markNA(ids, personId, { systemRecorded });
    const repository = connection.getRepository("ItemResult");
    await repository.clearResult(ids);
    return [
      ...repository.getQueries(),
      ...hideConditionalItems(await getSublistItemIds(itemResultId, false, false)),
    ];
  },
};
