import { dbManager } from "../../../database";
import { getCompletedPrunableRecords } from "../../../database/pruning";

export interface PrunableList {
  readonly id: string;
  /** Of the item that it belongs to. A list comes once for each. */
  readonly linkId: string | null;
  readonly title: string;
  readonly instanceTitle: string | null;
  /** Unix seconds. */
  readonly completionTime: number;
  /** 1 where it belongs to no item of another list. */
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
