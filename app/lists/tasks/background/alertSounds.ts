/*
 * Plays the alert sounds of a device and speaks the text that goes with them. The two exported
 * sagas take the sound index and the text from the settings and pass them to `soundAndSay`, which
 * loads the sound, waits in `play` until it has ended, and speaks last. Only the alert for due
 * lists can repeat; it ends on activity, when the setting is switched off, or with its task.
 */
import { call, race, type SagaGenerator, select, take } from "typed-redux-saga";
import { onActivity } from "../../../core/application/activity";
import { isFlagEnabled } from "../../../core/application/devFlags";
import { logError } from "../../../core/logging";
import { getTranslationLanguage } from "../../../core/translator";
import { type Sound, sounds } from "../../../platform/sound";
import { speech } from "../../../platform/speech";
import type { DeviceListsSettings } from "../../../state/settings/deviceSettings";
import { selectDeviceListsSettings } from "../../../state/settings/selectors";
import { getNotificationSounds, SoundRepeatConfig } from "../../notificationSounds";

/** Null when the sound can't be loaded; the alert is silent then. */
async function getSoundByIndex(index: number): Promise<Sound | null> {
  const sound = getNotificationSounds()[index];
  try {
    // Thrown inside the `try`, so that an unknown index is logged and gives null, just like a
    // failed load.
    if (!sound) throw new Error(`There is no notification sound ${index}`);
    return await sounds.load(sound.path);
  } catch (error) {
    logError(error);
    return null;
  }
}

const isDueAlertContinuous = (settings: DeviceListsSettings): boolean =>
  settings.tasksDueAlert && settings.tasksDueRepeatConfig === SoundRepeatConfig.UntilUserInteraction;

/** Somebody may change the device's settings from elsewhere, while nobody is there to touch it. */
function* untilSwitchedOff(): SagaGenerator<void> {
  // The setting is checked before the first wait, so this returns at once if it is already off.
  // After that, each action leads to a new check.
  while (isDueAlertContinuous(yield* select(selectDeviceListsSettings))) yield* take("*");
}

/** The sound ends with this task, so that two alerts never sound at once. */
function* play(sound: Sound, repeat: boolean): SagaGenerator<boolean> {
  const ending = new AbortController();
  const end = () => ending.abort();
  const stopListening = repeat ? onActivity(end) : undefined;
  try {
    const playing = call(() => sound.play({ repeat, signal: ending.signal }));
    if (!repeat) return yield* playing;
    const { isPlayed } = yield* race({ isPlayed: playing, isOff: call(untilSwitchedOff) });
    // If the switch-off wins the race, `isPlayed` is undefined. That counts as played, so that no
    // decoding error is logged.
    return isPlayed ?? true;
  } finally {
    stopListening?.();
    // Also reached when the task is cancelled, which would otherwise leave a repeating sound
    // running.
    end();
  }
}

function* soundAndSay(index: number, repeat: boolean, text: string | null): SagaGenerator<void> {
  const sound = yield* call(getSoundByIndex, index);
  if (!sound) return;
  if (!(yield* play(sound, repeat))) logError("sound failed to play due to audio decoding errors");
  // Speech follows even a sound that failed to play, but not one that failed to load.
  if (text && isFlagEnabled("TEXT_TO_SPEECH")) speech.speak(text, getTranslationLanguage());
}

export function* playDisplaySound(settings: DeviceListsSettings): SagaGenerator<void> {
  const { tasksDisplaySoundIndex, tasksDisplaySpokenText, tasksDisplaySpokenTextEnabled } = settings;
  const text = tasksDisplaySpokenTextEnabled ? tasksDisplaySpokenText : null;
  yield* soundAndSay(tasksDisplaySoundIndex, false, text);
}

export function* playPastDueSound(settings: DeviceListsSettings): SagaGenerator<void> {
  const { tasksDueSoundIndex, tasksDueSpokenText, tasksDueSpokenTextEnabled } = settings;
  const text = tasksDueSpokenTextEnabled ? tasksDueSpokenText : null;
  yield* soundAndSay(tasksDueSoundIndex, isDueAlertContinuous(settings), text);
}
