import { eventChannel } from "redux-saga";
import { put, takeEvery } from "typed-redux-saga";
import { updateAppState } from "../../core/context";
import { type AppStateName, appState } from "../../platform/appState";
import { loadSettings } from "../../state/settings/companySettings";
import { syncDown } from "../../state/syncInfo";

/** Starts a sync and reads the settings again when the application comes back to the foreground. */
export function* appStateWatcher() {
  // Read at the start, since the system also starts the application in the background.
  updateAppState(appState.current());
  const changes = eventChannel<AppStateName>((emit) => appState.subscribe(emit));
  yield* takeEvery(changes, function* (state: AppStateName) {
    updateAppState(state);
    if (state !== "active") return;
    yield* put(syncDown());
    // The device's time zone may be another one now.
    yield* put(loadSettings());
  });
}
