import { logError } from "../../core/logging";
import { sounds } from "../../platform/sound";

/** The sound of a recorded value. */
const TEMP_SUCCESS_SOUND = "short_beep_2.mp3";

/** Files by their names in operations. */
export const PROBE_SOUND_ALERTS_FILE: Readonly<Record<string, string | undefined>> = {
  "Single Beep": "short_beep_1.mp3",
  "Double Beep": "short_beep_2.mp3",
  "Triple Beep": "short_beep_3.mp3",
};

/** Resolves when the sound has ended, and fails if it could not be played. */
export async function playSound(file: string = TEMP_SUCCESS_SOUND): Promise<void> {
  const sound = await sounds.load(file).catch((error: unknown) => {
    logError(error);
    throw error;
  });
  if (await sound.play()) return;
  const message = "probe measurement sound failed to play due to audio decoding errors";
  logError(message);
  throw new Error(message);
}
