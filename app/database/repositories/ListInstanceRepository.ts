import { nowInSeconds } from "../../core/time";
import type { ListInstance } from "../entities";
import { BaseRepository } from "./BaseRepository";

export class ListInstanceRepository extends BaseRepository<typeof ListInstance> {
  /**
   * Deletes the list and all lists below its items, except for submitted ones and planned follow-ups, which stand among
   * the other lists. Answers are kept with their lists.
   */
  async deleteWithChildren(listInstanceId: string, updateTime = nowInSeconds()): Promise<void> {
    const tree = await this.read<{ id: string }>(
      `WITH RECURSIVE Tree(id) AS (
         SELECT ?
         UNION
         SELECT link.listInstanceId FROM Tree
         INNER JOIN ItemResult ON ItemResult.listInstanceId = Tree.id
         INNER JOIN ItemResultSubListInstance link ON link.itemResultId = ItemResult.id
         INNER JOIN ListInstance below ON below.id = link.listInstanceId AND below.isTopLevel IS NOT 1)
       SELECT id FROM Tree WHERE id IS NOT NULL`,
      [listInstanceId],
    );
    await this.updateWhere({
      changes: { active: 0, updateTime },
      where: { id: { in: tree.map(({ id }) => id) }, completionTime: null },
    });
  }
}
