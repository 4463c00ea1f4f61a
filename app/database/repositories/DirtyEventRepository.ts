import { FILE_TYPES } from "../../core/constants";
import { type DirtyEvent, type RowOf, tablesGoingUp } from "../entities";
import { BaseRepository } from "./BaseRepository";

export class DirtyEventRepository extends BaseRepository<typeof DirtyEvent> {
  /** Counts the changes that the server doesn't have. Marks of tables that are never uploaded don't count. */
  async getDirtyEventCount(): Promise<number> {
    const [row] = await this.read<{ count: number }>(
      "SELECT COUNT(*) AS count FROM DirtyEvent WHERE tableName IN (SELECT value FROM json_each(?))",
      [JSON.stringify(tablesGoingUp)],
    );
    return row?.count ?? 0;
  }

  /** Counts the unsent changes that people have made. Copies of databases for support are left out. */
  async countEnteredChanges(tables: readonly string[] = tablesGoingUp): Promise<number> {
    const [row] = await this.read<{ count: number }>(
      `SELECT COUNT(*) AS count FROM DirtyEvent WHERE tableName IN (SELECT value FROM json_each(?)) AND NOT EXISTS (
         SELECT 1 FROM File WHERE tableName = 'File' AND id = itemId AND type = ?)`,
      [JSON.stringify(tables), FILE_TYPES.SUPPORT_INFORMATION],
    );
    return row?.count ?? 0;
  }

  /** The marks in the order of the upload, within a table the oldest first. `SyncUpOrder` must be filled. */
  getOrderedDirtyEvents(limit?: number): Promise<RowOf<typeof DirtyEvent>[]> {
    return this.read(
      `SELECT DirtyEvent.* FROM DirtyEvent
       LEFT JOIN SyncUpOrder ON DirtyEvent.tableName = SyncUpOrder.tableName
       WHERE DirtyEvent.tableName IN (SELECT value FROM json_each(?))
       ORDER BY SyncUpOrder.sortOrder, DirtyEvent.id LIMIT ?`,
      [JSON.stringify(tablesGoingUp), limit || -1],
    );
  }
}
