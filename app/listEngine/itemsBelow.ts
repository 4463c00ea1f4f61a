import { type Batch, dbManager, type RowOf, updateRows } from "../database";
import { ItemResult } from "../database/entities/itemResults";
import { ItemType } from "../database/entities/itemTemplates";
import { JOIN_LIST_BELOW } from "./counts/listTree";
import { isGoneSql } from "./isGoneSql";

/**
 * SQL: whether an item was marked as not applicable together with a section above. Such an item keeps the time of its
 * last change, while somebody who marks the item itself changes that time.
 */
export const isCarriedMarkSql = (item: string): string =>
  `(coalesce(${item}.isMarkedNA, 0) = 1 AND coalesce(${item}.updateTime, 0) < ${item}.completionTime)`;

/** The same for a row. Those that were open when their list was submitted or their work order closed have such marks, too. */
export const isCarriedMark = ({
  isMarkedNA,
  updateTime,
  completionTime,
}: Readonly<Record<string, unknown>>): boolean =>
  isMarkedNA === 1 && Number(updateTime ?? 0) < Number(completionTime);

export interface CarriedMark extends Partial<RowOf<typeof ItemResult>> {
  readonly completionTime: number;
}

/**
 * Gives such a mark to items that nobody has answered, also where one was changed last by a clock that was ahead. An item
 * that another device has answered since the ids were read keeps its answer.
 */
export const carryMark = (entity: typeof ItemResult, ids: readonly string[], mark: CarriedMark): Batch => [
  [
    `UPDATE ${entity.tableName} SET updateTime = ?1 - 1
      WHERE id IN (SELECT value FROM json_each(?2)) AND completionTime IS NULL AND updateTime >= ?1`,
    [mark.completionTime, JSON.stringify(ids)],
  ],
  ...updateRows(
    entity,
    ids.map((id) => ({ id })),
    { isMarkedNA: 1, saverId: mark.personId, ...mark },
    "completionTime IS NULL",
  ),
];

/** SQL: whether an item began as not applicable, as it or a section above was out of order in the list before. */
const HAS_BEGUN_MARKED =
  "(item.systemRecorded IS 1 AND item.isMarkedNA IS NULL AND item.resultDouble IS NULL)";

/** SQL: whether a mark is that of the item itself, and not of a section above. */
const IS_OWN_MARK = `CASE WHEN item.isMarkedNA = 1 THEN NOT ${isCarriedMarkSql("item")}
  ELSE ${HAS_BEGUN_MARKED} AND item.itemTemplateId IN (SELECT own.id FROM ItemTemplateSavedValue saved
    JOIN ItemTemplate own ON own.parentId = saved.itemTemplateParentId
    WHERE saved.active = 1 AND saved.lastRecordedValue IS NULL) END`;

interface Below {
  readonly onlyIncomplete?: boolean;
  /** Only what is marked together with a section above, and nothing below an item that somebody has marked itself. */
  readonly onlyCarriedMarks?: boolean;
  readonly skipReadOnly?: boolean;
  /** Leaves out corrective actions, and earlier attempts, which keep what was answered in them. */
  readonly onlySections?: boolean;
}

/**
 * The ids of all items below this one: in its sub-list, in its corrective actions, and further down. Submitted lists
 * are left out, since they don't change.
 */
export async function readItemsBelow(
  itemResultId: string,
  { onlyIncomplete, onlyCarriedMarks, skipReadOnly = true, onlySections }: Below,
): Promise<readonly string[]> {
  const conditions = [
    "item.id <> ?1",
    "list.completionTime IS NULL",
    onlySections && `NOT ${isGoneSql("list")}`,
    onlyIncomplete && "item.completionTime IS NULL",
    onlyCarriedMarks && `(item.isMarkedNA = 1 OR ${HAS_BEGUN_MARKED})`,
    skipReadOnly && `template.type NOT IN (${ItemType.Subtitle}, ${ItemType.Text})`,
  ];
  const rows = await dbManager.runReadQuery(
    `WITH RECURSIVE below(id) AS (
      SELECT ?1
      UNION SELECT item.id FROM below
      JOIN ItemResultSubListInstance link ON link.itemResultId = below.id
        ${onlySections ? "AND link.ruleActionId IS NULL" : ""}
      ${JOIN_LIST_BELOW} JOIN ItemResult item ON item.listInstanceId = list.id
        ${onlyCarriedMarks ? `AND NOT ${IS_OWN_MARK}` : ""})
    SELECT item.id FROM below JOIN ItemResult item ON item.id = below.id
    JOIN ListInstance list ON list.id = item.listInstanceId
    JOIN ItemTemplate template ON template.id = item.itemTemplateId
    WHERE ${conditions.filter(Boolean).join(" AND ")}`,
    [itemResultId],
  );
  return rows.map(({ id }) => String(id));
}

/** Opens the items again that are marked only because this one was. Photos that people have added to them stay. */
export async function removeCarriedMarks(itemResultId: string): Promise<Batch> {
  const ids = await readItemsBelow(itemResultId, { onlyCarriedMarks: true });
  return updateRows(
    ItemResult,
    ids.map((id) => ({ id })),
    { isMarkedNA: 0, completionTime: null, personId: null, swept: 0 },
  );
}
