import type { Migration } from "../entities";
import { BaseRepository } from "./BaseRepository";

export class MigrationRepository extends BaseRepository<typeof Migration> {
  /** Notes when the tables of these migrations were downloaded again. */
  async setMigrationSyncTime(syncTime: number, names: readonly string[]): Promise<void> {
    await this.updateWhere({ changes: { syncTime }, where: { name: { in: names } } });
    await this.save();
  }
}
