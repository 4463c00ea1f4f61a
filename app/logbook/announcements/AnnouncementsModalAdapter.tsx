import type { PopupProps } from "../../components";
import { useEndWhenClosed } from "../../components/portal/useEndWhenClosed";
import { AnnouncementsModal } from "./AnnouncementsModal";
import { useOpenAnnouncements } from "./useOpenAnnouncements";

interface Props extends Pick<PopupProps, "open" | "cancel"> {
  /** Global id. */
  readonly personId: string;
}

/** Leads the signed-in person through what they have to read. */
export const AnnouncementsModalAdapter = ({ personId, open, cancel }: Props) => {
  const { announcements, loading } = useOpenAnnouncements(personId);
  // They may have read it on another device a moment ago. A sign-in waits for this pop-up, and nobody could close it.
  const hasNone = !loading && announcements.length === 0;
  useEndWhenClosed({ open: open && !hasNone, cancel });
  // What an earlier opening has left may be out of date.
  if (loading || hasNone) return null;
  return (
    <AnnouncementsModal
      announcements={announcements}
      personId={personId}
      close={cancel}
      closeAnnouncementModal={cancel}
      isFromLogin
    />
  );
};
