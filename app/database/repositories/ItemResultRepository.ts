import { type ItemResult, ItemResultValue } from "../entities";
import { BaseRepository } from "./BaseRepository";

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
    const values = new BaseRepository(this.connection, ItemResultValue);
    await values.updateWhere({
      where: { itemResultId: { in: itemResultIds }, active: 1 },
      changes: { active: 0 },
    });
    this.append(values.getQueries());
  }
}
