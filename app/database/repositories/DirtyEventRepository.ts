import type { DirtyEvent } from "../entities";
import type { RowOf } from "../entities/declare";
import { BaseRepository } from "./BaseRepository";

export class DirtyEventRepository extends BaseRepository<typeof DirtyEvent> {
  async getDirtyEventCount(): Promise<number> {
    const [row] = await this.read<{ count: number }>("SELECT COUNT(*) AS count FROM DirtyEvent");
    return row?.count ?? 0;
  }

  /** The marks in the order in which their tables are uploaded; `SyncUpOrder` must be filled. */
  getOrderedDirtyEvents(limit?: number): Promise<RowOf<typeof DirtyEvent>[]> {
    return this.read(
      `SELECT DirtyEvent.* FROM DirtyEvent
       INNER JOIN SyncUpOrder ON DirtyEvent.tableName = SyncUpOrder.tableName
       ORDER BY SyncUpOrder.sortOrder LIMIT ?`,
      [limit || -1],
    );
  }
}
