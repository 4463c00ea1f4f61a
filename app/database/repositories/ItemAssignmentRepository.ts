/*
 * Finds active assignments that belong to no item template and that no ItemResult refers to, and
 * sets them inactive.
 */
import type { ItemAssignment } from "../entities";
import { BaseRepository } from "./BaseRepository";

export class ItemAssignmentRepository extends BaseRepository<typeof ItemAssignment> {
  /** Assignments for a single answer that no answer names any more. */
  async getOrphanedAssignments(): Promise<string[]> {
    const rows = await this.read<{ id: string }>(
      `SELECT ItemAssignment.id FROM ItemAssignment
       LEFT JOIN ItemResult ON ItemAssignment.id = ItemResult.assignmentId
       WHERE ItemAssignment.active = 1 AND ItemResult.id IS NULL AND ItemAssignment.itemTemplateId IS NULL`,
    );
    // The left join leaves `ItemResult.id` null just where no answer names the assignment.
    return rows.map((row) => row.id);
  }

  /**
   * Only collects the changes, after reading the ids; they are written when the caller saves.
   */
  async deactivateOrphanedAssignments(): Promise<void> {
    await this.updateWhere({
      changes: { active: 0 },
      where: { id: { in: await this.getOrphanedAssignments() } },
    });
  }
}
