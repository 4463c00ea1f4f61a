import { useEffect, useEffectEvent, useState } from "react";
import { AnnouncementsModal } from "../../logbook/announcements/AnnouncementsModal";
import { useOpenAnnouncements } from "../../logbook/announcements/useOpenAnnouncements";

interface Props {
  /** Global id. */
  readonly personId: string;
  readonly clockInCallback: () => void;
  readonly close: () => void;
}

/** What is new stands before the clock-in, which goes ahead when all is read and answered. */
export const Announcements = ({ personId, clockInCallback, close }: Props) => {
  const { announcements, loading } = useOpenAnnouncements(personId);
  const [found, setFound] = useState<"some" | "none" | null>(null);
  // The last answer empties the list.
  if (!found && !loading) setFound(announcements.length > 0 ? "some" : "none");

  // They have read it on another device a moment ago, or it cannot be read here.
  const clockIn = useEffectEvent(() => {
    clockInCallback();
    close();
  });
  useEffect(() => {
    if (found === "none") clockIn();
  }, [found]);

  if (found !== "some") return null;
  return (
    <AnnouncementsModal
      announcements={announcements}
      personId={personId}
      clockInCallback={clockInCallback}
      closeAnnouncementModal={close}
      close={close}
    />
  );
};
