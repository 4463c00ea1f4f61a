import type { ProductVariable } from "../entities";
import { BaseRepository } from "./BaseRepository";

export class ProductVariableRepository extends BaseRepository<typeof ProductVariable> {
  async getAllKeys(): Promise<string[]> {
    const rows = await this.read<{ key: string }>(
      "SELECT key FROM ProductVariable WHERE active = 1 GROUP BY key ORDER BY key",
    );
    return rows.map(({ key }) => key);
  }
}
