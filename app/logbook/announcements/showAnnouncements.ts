import type { ShowPortalAsync } from "../../components/portal/host";
import { attempt } from "../../core/async/attempt";
import { getContextInfo } from "../../core/context";
import { getId } from "../../core/globalId";
import { onError } from "../../core/logging";
import dbManager from "../../database/DBManager";

/** Whether an announcement waits for this person. When that cannot be read, what they came for goes on. */
const hasAnnouncement = async (personId: string): Promise<boolean> => {
  try {
    const announcements = dbManager.connections.read.getRepository("Announcement");
    return await announcements.hasAnnouncement(getId(personId) ?? "");
  } catch (error) {
    onError("HAS_ANNOUNCEMENT_ERROR", error);
    return false;
  }
};

/** After a sign-in, which goes on whatever comes of it. The caller says where pop-ups stand. */
export const showAnnouncements = async (
  personId: string,
  showPortalAsync: ShowPortalAsync,
): Promise<void> => {
  if (!(await hasAnnouncement(personId))) return;
  await attempt("ANNOUNCEMENTS_NOT_SHOWN", async () => {
    const { AnnouncementsModalAdapter } = await import("./AnnouncementsModalAdapter");
    // Their time may have run out meanwhile, and the next person must not answer for them.
    if (getContextInfo().personId !== personId) return;
    await showPortalAsync(AnnouncementsModalAdapter, { personId });
  });
};
