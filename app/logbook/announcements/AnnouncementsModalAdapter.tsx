import type { PopupProps } from "../../components";
import { useEndWhenClosed } from "../../components/portal/useEndWhenClosed";
import { AnnouncementsModal } from "./AnnouncementsModal";
import { useOpenAnnouncements } from "./useOpenAnnouncements";

interface Props extends Pick<PopupProps, "open" | "cancel"> {
  /** Global id. */
  readonly personId: string;
}

/** The pop-up with the announcements after a sign-in. */
export const AnnouncementsModalAdapter = ({ personId, open, cancel }: Props) => {
  const { announcements, loading } = useOpenAnnouncements(personId);
  // There may be none left, when they were just read on another device. The sign-in waits for this pop-up, so it has to
  // close.
  const hasNone = !loading && announcements.length === 0;
  useEndWhenClosed({ open: open && !hasNone, cancel });
  // Waits for the query, since answers of an earlier pop-up may be outdated.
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
