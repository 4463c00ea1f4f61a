import { logError } from "../../../core/logging";
import { sounds } from "../../../platform/sound";

const SCAN_SOUND = "short_beep_1.mp3";

/** Plays the sound of a successful scan. Nobody waits for it, and a failure doesn't matter. */
export const playScanSound = async (): Promise<void> => {
  try {
    const sound = await sounds.load(SCAN_SOUND);
    if (!(await sound.play())) logError("scanner beep sound failed to play due to audio decoding errors");
  } catch (error) {
    logError(error);
  }
};
