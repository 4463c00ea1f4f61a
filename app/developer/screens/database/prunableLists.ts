import { dbManager } from "../../../database";
import { getCompletedPrunableRecords } from "../../../database/pruning";

export interface PrunableList {
  readonly id: string;
  /** The id of the link to its item. A list with several links is there for each of them. */
  readonly linkId: string | null;
  readonly title: string;
  readonly instanceTitle: string | null;
  /** In unix seconds. */
  readonly completionTime: number;
  /** 1 if no item of another list has it. */
  readonly isPrimaryList: number;
}

export const readPrunableLists = async (): Promise<readonly PrunableList[]> => {
  const { read } = dbManager.connections;
  const ids = await getCompletedPrunableRecords(read);
  return read.runQuery<PrunableList>(
    `SELECT li.id, irsli.id AS linkId, lt.title, li.instanceTitle, li.completionTime,
        (irsli.id IS NULL) AS isPrimaryList
      FROM ListInstance li
      INNER JOIN ListTemplate lt ON li.listId = lt.id
      LEFT JOIN ItemResultSubListInstance irsli ON irsli.listInstanceId = li.id
      WHERE li.id IN (SELECT value FROM json_each(?))`,
    [JSON.stringify(ids)],
  );
};
