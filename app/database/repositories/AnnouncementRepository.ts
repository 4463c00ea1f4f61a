import { nowInSeconds } from "../../core/time";
import type { Announcement } from "../entities";
import { BaseRepository } from "./BaseRepository";

export class AnnouncementRepository extends BaseRepository<typeof Announcement> {
  /** Whether one waits for this person's confirmation. One without an end never does. */
  async hasAnnouncement(personId: string): Promise<boolean> {
    const now = nowInSeconds();
    const rows = await this.read(
      `SELECT 1 FROM Announcement
       WHERE active = 1
         AND (shareAll = 1 OR id IN (
           SELECT AnnouncementHasGroup.announcementId FROM AnnouncementHasGroup
           INNER JOIN "Group" ON "Group".id = AnnouncementHasGroup.groupId AND "Group".active = 1
           INNER JOIN Person_Has_Group ON Person_Has_Group.groupId = "Group".id AND Person_Has_Group.active = 1
           WHERE AnnouncementHasGroup.active = 1 AND Person_Has_Group.personId = ?))
         AND (startDate IS NULL OR startDate < ?)
         AND expirationDate > ?
         AND id NOT IN (
           SELECT announcementId FROM AnnouncementConfirmation
           WHERE personId = ? AND completionTime IS NOT NULL AND announcementId IS NOT NULL)
       LIMIT 1`,
      [personId, now, now, personId],
    );
    return rows.length > 0;
  }
}
