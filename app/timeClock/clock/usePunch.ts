import { useSelector } from "react-redux";
import { useOpenAnnouncements } from "../../logbook/announcements/useOpenAnnouncements";
import { selectDevicePreferences } from "../../state/settings/selectors";
import type { HomePopupProps } from "../home/usePopups";
import type { PunchPhoto } from "../records/punches";
import { getFlags } from "../rules/flags";
import type { ClockAction, ScheduleShift } from "../rules/types";
import { shouldShowAnnouncements } from "../rules/whoPunches";
import { useRecord } from "./useRecord";

interface Props extends HomePopupProps {
  readonly shifts: readonly ScheduleShift[];
  readonly isForSomebodyElse: boolean;
  readonly isPinEntered: boolean;
}

/**
 * Makes a punch after a press at the clock. The time of the press counts, however long people then read, answer or
 * think.
 */
export const usePunch = ({
  person,
  settings,
  shifts,
  isForSomebodyElse,
  isPinEntered,
  displayAnnouncementModal,
  displayOverMaxShiftModal,
  displaySuccessModal,
  close,
}: Props) => {
  const { announcementsOn } = useSelector(selectDevicePreferences).advanced;
  const { announcements, loading } = useOpenAnnouncements(person.id);
  // While announcements are loading there may be some, so people are led to them. Without any, the clock-in goes ahead
  // there.
  const most = loading ? 1 : announcements.length;
  const hasToRead = shouldShowAnnouncements(most, announcementsOn, isForSomebodyElse);
  const { save } = useRecord({
    person,
    settings,
    shifts,
    event: "Punch",
    hasEnteredPin: isPinEntered,
    displaySuccessModal,
    close,
  });

  const punch = async (type: ClockAction, at: number, taking: Promise<PunchPhoto | null>): Promise<void> => {
    const photo = await taking;
    const finish = () => save(type, at, photo);
    const { overMaxShift } = getFlags(shifts, at, type === "CLOCK_IN", person.latestClockPunch, settings);
    if (type === "CLOCK_IN" && hasToRead) displayAnnouncementModal(() => void finish());
    else if (type === "CLOCK_OUT" && overMaxShift) displayOverMaxShiftModal(finish, at, photo);
    else await finish();
  };
  return { punch, announcementCount: hasToRead ? announcements.length : 0 };
};
