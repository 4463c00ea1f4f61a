/*
 * Draws the screen where a person clocks in or out and starts or ends breaks: a camera or an
 * avatar, the status lines and the action buttons. A pressed action goes through press to usePunch
 * with the time and a photo that is still being taken. A forgotten one goes through
 * enterForgotten, which waits for the photo and then hands both to onForgot. Each sets recording
 * before it waits, so that ClockActionGroup knows which action is under way.
 */
import { useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { useDimensions } from "../../components";
import { useStable } from "../../components/useStable";
import { nowInSeconds } from "../../core/time";
import { t } from "../../core/translator";
import { PersonAvatar } from "../../people/PersonAvatar";
import { selectDevicePreferences } from "../../state/settings/selectors";
import type { HomePopupProps } from "../home/usePopups";
import { isBreakForgotten } from "../rules/breaks";
import { isClockedIn } from "../rules/punchState";
import { getShiftForPunch } from "../rules/shifts";
import type { ClockAction, ScheduleShift } from "../rules/types";
import { getClockActions, getForgottenActions } from "./actions";
import { ClockActionGroup, type Recording } from "./ClockActionGroup";
import { ClockStatus } from "./ClockStatus";
import { PunchCamera, type PunchCameraRef } from "./PunchCamera";
import { usePunch } from "./usePunch";

interface Props extends HomePopupProps {
  readonly shifts: readonly ScheduleShift[];
  readonly isForSomebodyElse: boolean;
  readonly isPinEntered: boolean;
  readonly isRefused: boolean;
  readonly isDisabled: boolean;
}

const CAMERA_SIZE = 250;
const SMALL_CAMERA_SIZE = 140;
/**
 * Compared with the window's height: at 599 the camera gets 140, at 600 it gets 250.
 */
const LOW_WINDOW = 600;
const AVATAR_SIZE = 96;

/** The camera, the person's status, and the buttons for what they can do. */
export const ClockPanel = (props: Props) => {
  const { person, settings, shifts, isRefused, isDisabled, onForgot } = props;
  const { clockPicturesOn } = useSelector(selectDevicePreferences).advanced;
  const { height } = useDimensions();
  const camera = useRef<PunchCameraRef>(null);
  const [recording, setRecording] = useState<Recording | null>(null);
  // Buttons that change places would be pressed by mistake.
  const [openedAt] = useState(nowInSeconds);
  const allowBreaks = settings.allowUnpaidBreaks === true;
  // Stays undefined for a person who isn't clocked in, and ClockStatus then asks for punches
  // without a shift id.
  const currentShift = isClockedIn(person)
    ? getShiftForPunch({
        shifts,
        punchWindow: settings.punchWindow,
        latestPunch: person.latestClockPunch,
      })
    : undefined;
  const { punch, announcementCount } = usePunch(props);

  // enterForgotten asks this after its wait for the photo, when the isDisabled it saw at the press
  // may be out of date.
  const mayGoOn = useStable(() => !isDisabled);
  // With clock pictures off no PunchCamera is mounted, so the ref is empty and the result is null.
  const takePhoto = async () => (await camera.current?.takePhoto()) ?? null;
  const press = async (action: ClockAction) => {
    setRecording({ action, isForgotten: false });
    // The photo goes along as a promise, without an await. The time is read before the camera
    // starts, so a slow camera can't shift the punch.
    await punch(action, nowInSeconds(), takePhoto());
    setRecording(null);
  };
  const enterForgotten = async (action: ClockAction) => {
    setRecording({ action, isForgotten: true });
    const photo = await takePhoto();
    // The admin may have been signed out meanwhile.
    if (mayGoOn()) onForgot(action, photo);
    else setRecording(null);
  };
  return (
    <View style={styles.panel}>
      {clockPicturesOn ? (
        <PunchCamera ref={camera} size={height < LOW_WINDOW ? SMALL_CAMERA_SIZE : CAMERA_SIZE} />
      ) : (
        <PersonAvatar person={person} size={AVATAR_SIZE} />
      )}
      <ClockStatus person={person} currentShift={currentShift} allowBreaks={allowBreaks} />
      <ClockActionGroup
        actions={getClockActions(person, allowBreaks)}
        forgottenActions={getForgottenActions(person, allowBreaks, openedAt)}
        isLikelyForgotten={isBreakForgotten(person, shifts, openedAt)}
        isDisabled={isDisabled}
        blockReason={isRefused ? t("Cannot Clock In") : null}
        recording={recording}
        announcementCount={announcementCount}
        onPress={(action) => void press(action)}
        onForgot={settings.shouldAllowManualPunches ? (action) => void enterForgotten(action) : undefined}
      />
    </View>
  );
};

const styles = StyleSheet.create({
  panel: { alignItems: "center", gap: 16, paddingHorizontal: 24, paddingVertical: 16 },
});
