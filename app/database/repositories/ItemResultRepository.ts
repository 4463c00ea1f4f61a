import type { ItemResult } from "../entities";
import type { RowOf } from "../entities/declare";
import { BaseRepository } from "./BaseRepository";

/** An answer as it stands before a change, for the record of what was there. */
export type ResultBeforeChange = Pick<
  RowOf<typeof ItemResult>,
  | "personId"
  | "resultId"
  | "resultDouble"
  | "resultText"
  | "isMarkedNA"
  | "assignmentId"
  | "itemTemplateId"
  | "updateTime"
  | "systemRecorded"
> & {
  readonly listInstanceId: string | null;
  readonly itemCompletionTimeOld: number | null;
  readonly listCompletionTimeOld: number | null;
  readonly hideComplete: number | null;
  readonly peripheralIdOld: string | null;
};

export class ItemResultRepository extends BaseRepository<typeof ItemResult> {
  async clearResult(ids: string | readonly string[]): Promise<void> {
    const itemResultIds = typeof ids === "string" ? [ids] : ids;
    await this.updateWhere({
      where: { id: { in: itemResultIds } },
      changes: {
        resultId: null,
        resultDouble: null,
        resultText: null,
        isMarkedNA: 0,
        completionTime: null,
        personId: null,
        swept: 0,
      },
    });
    const values = this.connection.getRepository("ItemResultValue");
    await values.updateWhere({
      where: { itemResultId: { in: itemResultIds }, active: 1 },
      changes: { active: 0 },
    });
    this.append(values.getQueries());
  }

  async getCurrentResultForAudit(itemResultId: string): Promise<ResultBeforeChange | null> {
    const [row] = await this.read<ResultBeforeChange>(
      `SELECT ItemResult.personId, ItemResult.resultId, ItemResult.resultDouble, ItemResult.resultText,
         ItemResult.isMarkedNA, ItemResult.assignmentId, ItemResult.itemTemplateId, ItemResult.updateTime,
         ItemResult.systemRecorded, ItemResult.completionTime AS itemCompletionTimeOld,
         ListInstance.id AS listInstanceId, ListInstance.completionTime AS listCompletionTimeOld,
         ListInstance.hideComplete, Peripheral.id AS peripheralIdOld
       FROM ItemResult
       LEFT JOIN ItemResultHasPeripheral ON ItemResultHasPeripheral.itemResultId = ItemResult.id
       LEFT JOIN Peripheral ON Peripheral.id = ItemResultHasPeripheral.peripheralId
       LEFT JOIN ListInstance ON ListInstance.id = ItemResult.listInstanceId
       WHERE ItemResult.id = ?`,
      [itemResultId],
    );
    return row ?? null;
  }
}
