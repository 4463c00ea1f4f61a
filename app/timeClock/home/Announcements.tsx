import { useEffect, useEffectEvent, useState } from "react";
import { useDispatch } from "react-redux";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { useStable } from "../../components/useStable";
import { getFullName } from "../../core/text/names";
import { fromSeconds, inTextLanguage, nowInSeconds } from "../../core/time";
import { addToast } from "../../core/toaster";
import { t } from "../../core/translator";
import { AnnouncementsModal } from "../../logbook/announcements/AnnouncementsModal";
import { useOpenAnnouncements } from "../../logbook/announcements/useOpenAnnouncements";
import { clock } from "../../platform/clock";
import { useLeaveAbandoned } from "../clock/useLeaveAbandoned";
import { isClockedIn } from "../rules/punchState";
import type { ClockPerson } from "./usePeople";
import type { HomePopupProps } from "./usePopups";

interface Props extends Pick<HomePopupProps, "close"> {
  readonly person: Pick<ClockPerson, "id" | "firstName" | "lastName" | "latestClockPunch">;
  /** The person no longer works here, and can't clock in. */
  readonly hasLeft: boolean;
  readonly clockInCallback: () => void;
  /** By the device's clock, in milliseconds. */
  readonly askedAt: number;
}

/** In milliseconds. Reading takes longer than a form; a film counts as a touch while it plays. */
const LONGEST_PAUSE = 600_000;

/**
 * New announcements before a clock-in, which goes ahead once all of them are read and answered, and not at all when the
 * person walks away.
 */
export const Announcements = ({ person, hasLeft, clockInCallback, askedAt, close }: Props) => {
  const dispatch = useDispatch();
  const { announcements, loading } = useOpenAnnouncements(person.id);
  const [found, setFound] = useState<"some" | "none" | null>(null);
  // Kept as state, since the last answer empties the list.
  if (!found && !loading) setFound(announcements.length > 0 ? "some" : "none");

  const explain = () => {
    const time = fromSeconds(nowInSeconds() - (clock.now() - askedAt) / 1000);
    return t("%{name} was not clocked in at %{time}, because the announcements were not read to the end.", {
      name: getFullName(person),
      time: inTextLanguage(time).format("h:mm A"),
    });
  };
  const giveUp = useStable(() => {
    dispatch(addToast({ content: explain() }));
    close();
  });
  const exit = () => {
    // Whoever comes next may have pressed it to get to the time clock, and learns whose clock-in that was.
    SnackbarManager.show(explain(), { duration: SnackbarManager.LONG });
    close();
  };
  useLeaveAbandoned(person, { longestPause: LONGEST_PAUSE, leave: giveUp, since: askedAt });
  useEffect(() => {
    if (hasLeft) giveUp();
  }, [hasLeft, giveUp]);

  // Somebody who went on at another device is not told here that they aren't clocked in.
  const isIn = isClockedIn(person);
  useEffect(() => {
    if (isIn) close();
  }, [isIn, close]);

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
      personId={person.id}
      clockInCallback={clockInCallback}
      closeAnnouncementModal={close}
      close={exit}
      onLedAway={giveUp}
    />
  );
};
