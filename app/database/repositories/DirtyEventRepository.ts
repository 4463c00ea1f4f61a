import { FILE_TYPES } from "../../core/constants";
import { type DirtyEvent, type RowOf, tablesGoingUp } from "../entities";
import { BaseRepository } from "./BaseRepository";

export class DirtyEventRepository extends BaseRepository<typeof DirtyEvent> {
  /** Changes that the server doesn't have yet. Marks of tables that never go up are none. */
  async getDirtyEventCount(): Promise<number> {
    const [row] = await this.read<{ count: number }>(
      "SELECT COUNT(*) AS count FROM DirtyEvent WHERE tableName IN (SELECT value FROM json_each(?))",
      [JSON.stringify(tablesGoingUp)],
    );
    return row?.count ?? 0;
  }

  /** Those of them that somebody would miss. A device also notes for support which databases it has. */
  async countEnteredChanges(tables: readonly string[] = tablesGoingUp): Promise<number> {
    const [row] = await this.read<{ count: number }>(
      `SELECT COUNT(*) AS count FROM DirtyEvent WHERE tableName IN (SELECT value FROM json_each(?)) AND NOT EXISTS (
         SELECT 1 FROM File WHERE tableName = 'File' AND id = itemId AND type = ?)`,
      [JSON.stringify(tables), FILE_TYPES.SUPPORT_INFORMATION],
    );
    return row?.count ?? 0;
  }

  /** The marks in the order in which they go up, those of one table as they were made; `SyncUpOrder` must be filled. */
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
