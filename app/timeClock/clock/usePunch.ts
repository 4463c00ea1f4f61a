import { useSelector } from "react-redux";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { logTimeclock } from "../../core/logging";
import { getFullName } from "../../core/text/names";
import { t } from "../../core/translator";
import { useSave } from "../../graphql/client/useSave";
import { useOpenAnnouncements } from "../../logbook/announcements/useOpenAnnouncements";
import { selectDevicePreferences } from "../../state/settings/selectors";
import { playClockPunchSound } from "../home/playClockPunchSound";
import type { HomePopupProps } from "../home/usePopups";
import { addGeoLocationToPunch } from "../records/addGeoLocationToPunch";
import type { PunchPhoto } from "../records/punches";
import { readLatestPunch } from "../records/readLatestPunch";
import { getFlags } from "../rules/flags";
import type { ScheduleShift } from "../rules/types";
import { shouldShowAnnouncements } from "../rules/whoPunches";
import { type ClockAction, getClockActions, record } from "./actions";

interface Props extends HomePopupProps {
  readonly shifts: readonly ScheduleShift[];
  readonly currentShift: ScheduleShift | undefined;
  readonly isForSomebodyElse: boolean;
  readonly isPinEntered: boolean;
}

/** What follows a press at the clock. Its time is the press, however long people then read, answer or think. */
export const usePunch = ({
  person,
  settings,
  shifts,
  currentShift,
  isForSomebodyElse,
  isPinEntered,
  displayAnnouncementModal,
  displayOverMaxShiftModal,
  displaySuccessModal,
  close,
}: Props) => {
  const { announcementsOn } = useSelector(selectDevicePreferences).advanced;
  const { announcements } = useOpenAnnouncements(person.id);
  const hasToRead = shouldShowAnnouncements(announcements.length, announcementsOn, isForSomebodyElse);
  const name = getFullName(person);

  const { save } = useSave(
    async (commit, type: ClockAction, at: number, photo: PunchPhoto | null) => {
      const latestPunch = await readLatestPunch(person.id);
      // They may have used another device, also while they were reading here.
      if (!getClockActions({ latestClockPunch: latestPunch }, true).includes(type)) {
        close();
        SnackbarManager.show(t("%{name} has just clocked on another device. Please look again.", { name }), {
          duration: SnackbarManager.LONG,
        });
        return;
      }
      const flags = getFlags(shifts, at, type === "CLOCK_IN", latestPunch, settings);
      const { id, photoName } = await record(commit, type, {
        personId: person.id,
        latestPunch,
        at,
        flags,
        photo,
      });
      void playClockPunchSound();
      if (type === "CLOCK_IN") void addGeoLocationToPunch(id, "inGeoLocationId");
      if (type === "CLOCK_OUT") void addGeoLocationToPunch(id, "outGeoLocationId");
      displaySuccessModal({
        type,
        clockTimestamp: at,
        successPhoto: photoName,
        currentShift,
        flags,
        hasEnteredPin: isPinEntered,
      });
    },
    {
      event: "PUNCH_NOT_SAVED",
      log: logTimeclock,
      text: t("The punch of %{name} could not be saved.", { name }),
      isTap: true,
    },
  );

  const punch = async (type: ClockAction, at: number, taking: Promise<PunchPhoto | null>): Promise<void> => {
    const photo = await taking;
    const finish = () => save(type, at, photo);
    const { overMaxShift } = getFlags(shifts, at, type === "CLOCK_IN", person.latestClockPunch, settings);
    if (type === "CLOCK_IN" && hasToRead) displayAnnouncementModal(() => void finish());
    else if (type === "CLOCK_OUT" && overMaxShift) displayOverMaxShiftModal(finish, at);
    else await finish();
  };
  return { punch, announcementCount: hasToRead ? announcements.length : 0 };
};
