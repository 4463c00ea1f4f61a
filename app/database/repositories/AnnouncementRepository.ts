/*
 * Looks for an open announcement for one person by putting the condition and values that
 * `openAnnouncementSql` builds into a query on the Announcement table.
 */
import type { Announcement } from "../entities";
import { BaseRepository } from "./BaseRepository";
import { openAnnouncementSql } from "./openAnnouncements";

export class AnnouncementRepository extends BaseRepository<typeof Announcement> {
  /** Whether an announcement waits for this person's confirmation. */
  async hasAnnouncement(personId: string): Promise<boolean> {
    const { text, values } = openAnnouncementSql(personId);
    // Whether a row exists is all that counts, so the search can stop at the first.
    const rows = await this.read(`SELECT 1 FROM Announcement WHERE ${text} LIMIT 1`, values);
    return rows.length > 0;
  }
}
