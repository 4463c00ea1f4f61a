import type { Announcement } from "../entities";
import { openAnnouncementSql } from "./openAnnouncements";
import { BaseRepository } from "./BaseRepository";

export class AnnouncementRepository extends BaseRepository<typeof Announcement> {
  /** Whether one waits for this person's confirmation. */
  async hasAnnouncement(personId: string): Promise<boolean> {
    const { text, values } = openAnnouncementSql(personId);
    const rows = await this.read(`SELECT 1 FROM Announcement WHERE ${text} LIMIT 1`, values);
    return rows.length > 0;
  }
}
