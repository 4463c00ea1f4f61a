import { call, race, type SagaGenerator, take } from "typed-redux-saga";
import { isFlagEnabled } from "../../../core/application/devFlags";
import { logError } from "../../../core/logging";
import { getTranslationLanguage } from "../../../core/translator";
import { type Sound, sounds } from "../../../platform/sound";
import { speech } from "../../../platform/speech";
import { resetTimer } from "../../../state/auth/personAuth";
import type { DeviceListsSettings } from "../../../state/settings/deviceSettings";
import { getNotificationSounds, SoundRepeatConfig } from "../../notificationSounds";

/** Null when the sound can't be loaded; the alert is silent then. */
async function getSoundByIndex(index: number): Promise<Sound | null> {
  const sound = getNotificationSounds()[index];
  try {
    if (!sound) throw new Error(`There is no notification sound ${index}`);
    return await sounds.load(sound.path);
  } catch (error) {
    logError(error);
    return null;
  }
}

/** The sound ends with this task, so that two alerts never sound at once. */
function* play(sound: Sound, repeat: boolean): SagaGenerator<boolean> {
  const ending = new AbortController();
  try {
    const playing = call(() => sound.play({ repeat, signal: ending.signal }));
    if (!repeat) return yield* playing;
    const { isPlayed } = yield* race({ isPlayed: playing, interaction: take(resetTimer) });
    return isPlayed ?? true;
  } finally {
    ending.abort();
  }
}

function* soundAndSay(index: number, repeat: boolean, text: string | null): SagaGenerator<void> {
  const sound = yield* call(getSoundByIndex, index);
  if (!sound) return;
  if (!(yield* play(sound, repeat))) logError("sound failed to play due to audio decoding errors");
  if (text && isFlagEnabled("TEXT_TO_SPEECH")) speech.speak(text, getTranslationLanguage());
}

export function* playDisplaySound(settings: DeviceListsSettings): SagaGenerator<void> {
  const { tasksDisplaySoundIndex, tasksDisplaySpokenText, tasksDisplaySpokenTextEnabled } = settings;
  const text = tasksDisplaySpokenTextEnabled ? tasksDisplaySpokenText : null;
  yield* soundAndSay(tasksDisplaySoundIndex, false, text);
}

export function* playPastDueSound(settings: DeviceListsSettings): SagaGenerator<void> {
  const { tasksDueSoundIndex, tasksDueSpokenText, tasksDueSpokenTextEnabled } = settings;
  const repeat = settings.tasksDueRepeatConfig === SoundRepeatConfig.UntilUserInteraction;
  yield* soundAndSay(tasksDueSoundIndex, repeat, tasksDueSpokenTextEnabled ? tasksDueSpokenText : null);
}
