import type { ShowPortalAsync } from "../../components/portal/host";
import { attempt } from "../../core/async/attempt";
import { getContextInfo } from "../../core/context";
import { getId } from "../../core/globalId";
import { onError } from "../../core/logging";
import dbManager from "../../database/DBManager";

/** Whether an announcement waits for this person. False when that can't be read, so that people can go on. */
const hasAnnouncement = async (personId: string): Promise<boolean> => {
  try {
    const announcements = dbManager.connections.read.getRepository("Announcement");
    return await announcements.hasAnnouncement(getId(personId) ?? "");
  } catch (error) {
    onError("HAS_ANNOUNCEMENT_ERROR", error);
    return false;
  }
};

/** Shows the announcements after a sign-in, which goes on however this ends. `showPortalAsync` places the pop-up. */
export const showAnnouncements = async (
  personId: string,
  showPortalAsync: ShowPortalAsync,
): Promise<void> => {
  if (!(await hasAnnouncement(personId))) return;
  await attempt("ANNOUNCEMENTS_NOT_SHOWN", async () => {
    const { AnnouncementsModalAdapter } = await import("./AnnouncementsModalAdapter");
    // The person may have been signed out while the code was loaded, and nobody else may answer.
    if (getContextInfo().personId !== personId) return;
    await showPortalAsync(AnnouncementsModalAdapter, { personId });
  });
};
