import { nowInSeconds } from "../core/time";
import { type Batch, type Connection, dbManager, markRows } from "../database";
import { ItemResult as ItemResultTable } from "../database/entities/itemResults";
import { isChangeAudited, recordAudit } from "./answers/audit";
import { readItemState } from "./answers/readItemState";
import { withdrawCorrectiveActions } from "./correctiveActions/withdraw";
import { isMarkedNASql } from "./counts/itemFacts";
import { isAuditing } from "./items/itemChecks";
import { type CarriedMark, carryMark, isCarriedMark, readItemsBelow, removeCarriedMarks } from "./itemsBelow";

/** Marks open items as not applicable and drops what was entered in them. */
const markNA = (ids: readonly string[], personId: string | null, more: Partial<CarriedMark> = {}): Batch =>
  carryMark(ItemResultTable, ids, {
    resultId: null,
    resultDouble: null,
    resultText: null,
    completionTime: nowInSeconds(),
    personId,
    swept: 0,
    systemRecorded: 0,
    ...more,
  });

/** Keeps the answers of these items as earlier ones, by the same rule as if each was cleared by itself. */
async function keepAnswers(
  ids: readonly string[],
  personId: string | null,
  auditComment: string | null | undefined,
  connection: Connection,
): Promise<Batch> {
  const states = await Promise.all(ids.map((id) => readItemState(connection, "ItemResult", id)));
  return states.flatMap((state) => {
    const { item } = state;
    const itemResultId = item.id;
    // An N/A has no value by which that rule would keep it.
    const isMarkedByOther =
      item.isMarkedNA === 1 && !isCarriedMark(item) && isAuditing({ id: item.personId }, personId);
    return isMarkedByOther || isChangeAudited(state, { itemResultId }, null, personId)
      ? recordAudit(state, { itemResultId, auditComment }, { personId }, nowInSeconds())
      : [];
  });
}

/** Hides items that depend on a condition: after their list was cleared, none is met. */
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

/** Removes the flags that answers have raised, and the devices that measured them. */
async function clearBeside(ids: readonly string[], connection: Connection): Promise<Batch> {
  const repositories = connection.getRepositories("ItemResultHasItemFlag", "ItemResultHasPeripheral");
  const changes = { active: 0, updateTime: nowInSeconds() };
  for (const repository of repositories)
    await repository.updateWhere({ changes, where: { itemResultId: { in: ids }, active: 1 } });
  return repositories.flatMap((repository) => repository.getQueries());
}

async function isMarked(itemResultId: string): Promise<boolean> {
  const sql = `SELECT 1 FROM ItemResult item WHERE id = ? AND ${isMarkedNASql("item")}`;
  return (await dbManager.runReadQuery(sql, [itemResultId])).length > 0;
}

export const ItemResult = {
  markNA,

  /**
   * Marks the open items below a sub-list item as not applicable, or takes that back: then only marks that came from here
   * are removed. Where there is none, all items below are cleared, each as if it was cleared by itself. What was answered in
   * corrective actions stays.
   */
  async getSublistNAUpdates(
    isMarkedNA: boolean,
    itemResultId: string,
    personId: string | null,
    systemRecorded: number,
    connection: Connection,
    auditComment?: string | null,
  ): Promise<Batch> {
    if (isMarkedNA)
      return markNA(await readItemsBelow(itemResultId, { onlyIncomplete: true }), personId, {
        systemRecorded,
      });
    const marksRemoved = await removeCarriedMarks(itemResultId);
    if (marksRemoved.length > 0 || (await isMarked(itemResultId))) return marksRemoved;
    const ids = await readItemsBelow(itemResultId, { onlySections: true });
    const all = await readItemsBelow(itemResultId, { onlySections: true, skipReadOnly: false });
    const repository = connection.getRepository("ItemResult");
    await repository.clearResult(ids);
    return [
      ...(await keepAnswers(ids, personId, auditComment, connection)),
      ...repository.getQueries(),
      ...(await clearBeside(ids, connection)),
      ...hideConditionalItems(all),
      ...(await withdrawCorrectiveActions(ids)),
    ];
  },
};
