/*
 * Saves one action of a person at the clock. The latest punch is read again first, and if the
 * action no longer fits it, the popup closes with a message and nothing is stored. Otherwise the
 * action is recorded with its flags, and the success popup gets the outcome. A note marks an entry
 * by hand, which has stricter checks and makes no sound.
 */
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { logTimeclock } from "../../core/logging";
import { isDeepEqual } from "../../core/records/isDeepEqual";
import { getFullName } from "../../core/text/names";
import { t } from "../../core/translator";
import { useSave } from "../../graphql/client";
import { playClockPunchSound } from "../home/playClockPunchSound";
import type { HomePopupProps } from "../home/usePopups";
import { addGeoLocationToPunch } from "../records/addGeoLocationToPunch";
import type { PunchPhoto } from "../records/punches";
import { readLatestPunch } from "../records/readLatestPunch";
import { getFlags } from "../rules/flags";
import { getShiftForPunch } from "../rules/shifts";
import type { ClockAction, ScheduleShift } from "../rules/types";
import { getClockActions, getForgottenActions, record } from "./actions";

interface Props extends Pick<HomePopupProps, "person" | "settings" | "displaySuccessModal" | "close"> {
  readonly shifts: readonly ScheduleShift[];
  /**
   * Only handed on to the success popup.
   */
  readonly hasEnteredPin: boolean;
  /** The event's name in the log. */
  readonly event: string;
}

/** Stores an action at the clock, also one that was forgotten, and confirms it. */
export const useRecord = ({
  person,
  settings,
  shifts,
  hasEnteredPin,
  event,
  displaySuccessModal,
  close,
}: Props) => {
  const name = getFullName(person);
  const fields = { personId: person.id };
  /** `at` is in unix seconds. `note` is the reason for an entry by hand. */
  return useSave(
    async (commit, type: ClockAction, at: number, photo: PunchPhoto | null, note?: string) => {
      const latestPunch = await readLatestPunch(person.id);
      // The person may have used another device meanwhile. For an entry by hand any difference counts, since its time
      // was checked against the punch on the screen.
      const isOutdated = note !== undefined && !isDeepEqual(latestPunch, person.latestClockPunch ?? null);
      // Any note counts, even an empty one, since the test is for `undefined`.
      const getPossible = note === undefined ? getClockActions : getForgottenActions;
      // The possible actions follow from the punch just read, not from the one on the screen, so a
      // button drawn before a punch on another device can't store its action twice.
      if (isOutdated || !getPossible({ latestClockPunch: latestPunch }, true).includes(type)) {
        close();
        SnackbarManager.show(t("%{name} has just clocked on another device. Please look again.", { name }), {
          duration: SnackbarManager.LONG,
        });
        return;
      }
      const flags = getFlags(shifts, at, type === "CLOCK_IN", latestPunch, settings);
      // The shift is looked up for the time of the action, not for the present, so a forgotten
      // clock-out finds the shift of its own time.
      const currentShift =
        type === "CLOCK_IN"
          ? undefined
          : getShiftForPunch({ shifts, punchWindow: settings.punchWindow, latestPunch, now: at });
      const { id, photoName } = await record(commit, type, {
        personId: person.id,
        latestPunch,
        at,
        flags,
        photo,
        note,
      });
      logTimeclock(`${event} Successful`, fields);
      if (note === undefined) void playClockPunchSound();
      // Not awaited, so the confirmation doesn't wait for a location. Breaks get none.
      if (type === "CLOCK_IN") void addGeoLocationToPunch(id, "inGeoLocationId");
      if (type === "CLOCK_OUT") void addGeoLocationToPunch(id, "outGeoLocationId");
      displaySuccessModal({
        type,
        clockTimestamp: at,
        isForgotten: note !== undefined,
        successPhoto: photoName,
        currentShift,
        flags,
        hasEnteredPin,
      });
    },
    {
      event: `${event} Error`,
      log: logTimeclock,
      fields,
      text: t("The punch of %{name} could not be saved.", { name }),
      isTap: true,
      about: () => `punch ${person.id}`,
    },
  );
};
