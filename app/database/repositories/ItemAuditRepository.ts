/*
 * Counts the stored audits of one item template within one list instance. Rows still pending in a
 * repository aren't included until they are saved.
 */
import type { ItemAudit } from "../entities";
import { BaseRepository } from "./BaseRepository";

export class ItemAuditRepository extends BaseRepository<typeof ItemAudit> {
  async getCount(itemTemplateId: string, listInstanceId: string): Promise<number> {
    const [row] = await this.read<{ count: number }>(
      "SELECT COUNT(*) AS count FROM ItemAudit WHERE itemTemplateId = ? AND listInstanceId = ?",
      [itemTemplateId, listInstanceId],
    );
    return row?.count ?? 0;
  }
}
