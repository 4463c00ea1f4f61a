import { attempt } from "../../core/async/attempt";
import { getState } from "../../core/store/bridge";
import { sounds } from "../../platform/sound";
import { selectDevicePreferences } from "../../state/settings/selectors";

/** Plays the sound for a stored punch, unless the device is muted. Gives false after a failure. */
export const playClockPunchSound = (): Promise<boolean> =>
  attempt("CLOCK_PUNCH_SOUND_FAILED", async () => {
    const { advanced } = await getState(selectDevicePreferences);
    if (!advanced.clockPunchSoundOn) return;
    const sound = await sounds.load("clock_punch.mp3");
    if (!(await sound.play()))
      throw new Error("clock punch sound failed to play due to audio decoding errors");
  });
