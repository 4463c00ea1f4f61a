import { eventChannel } from "redux-saga";
import { put, takeEvery } from "typed-redux-saga";
import { updateAppState } from "../../core/context";
import { type AppStateName, appState } from "../../platform/appState";
import { syncDown } from "../../state/syncInfo";

/** Back in the foreground the device asks for what it missed. */
export function* appStateWatcher() {
  // The system also starts it for a background task, and nobody looks at it then.
  updateAppState(appState.current());
  const changes = eventChannel<AppStateName>((emit) => appState.subscribe(emit));
  yield* takeEvery(changes, function* (state: AppStateName) {
    updateAppState(state);
    if (state === "active") yield* put(syncDown());
  });
}
