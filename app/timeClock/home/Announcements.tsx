import { useEffect, useEffectEvent, useState } from "react";
import { AnnouncementsModal } from "../../logbook/announcements/AnnouncementsModal";
import { useOpenAnnouncements } from "../../logbook/announcements/useOpenAnnouncements";

interface Props {
  /** A global id. */
  readonly personId: string;
  readonly clockInCallback: () => void;
  readonly close: () => void;
}

/** New announcements before a clock-in, which goes ahead once all of them are read and answered. */
export const Announcements = ({ personId, clockInCallback, close }: Props) => {
  const { announcements, loading } = useOpenAnnouncements(personId);
  const [found, setFound] = useState<"some" | "none" | null>(null);
  // Kept as state, since the last answer empties the list.
  if (!found && !loading) setFound(announcements.length > 0 ? "some" : "none");

  // Without announcements the clock-in goes ahead: the person has just read them on another device, or they can't be
  // read here.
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
