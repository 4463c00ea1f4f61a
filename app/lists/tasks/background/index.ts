/*
 * Runs the making of lists and their display with alerts side by side; an error that escapes one
 * cancels the other.
 */
import { all, call, type SagaGenerator } from "typed-redux-saga";
import { listGeneration } from "./listGeneration";
import { listsSettingsSaga } from "./listsSettingsSaga";

export { getNotificationSounds, SoundRepeatConfig } from "./notificationSounds";

export function* listTasks(): SagaGenerator<void> {
  yield* all([call(listGeneration), call(listsSettingsSaga)]);
}
