import { eventChannel } from "redux-saga";
import { call, put, type SagaGenerator, select, take, takeEvery } from "typed-redux-saga";
import { logGeneral, onError } from "../../core/logging";
import { agreesWithDevice } from "../../core/time/deviceZone";
import { addToast, getToast } from "../../core/toaster";
import { type CameraPosition, availableCameras } from "../../platform/cameras";
import { locale } from "../../platform/locale";
import { type SystemEvent, systemInfo } from "../../platform/systemInfo";
import { setSettings } from "../../state/settings/companySettings";
import { checkAvailableCameras, updateClockPictureSettings } from "../../state/settings/deviceSettings";
import { selectShowInAppNotifications } from "../../state/settings/selectors";
import { updateHardwareCapabilities } from "../../state/system";

const MEMORY_EVENT = "MEMORY";
const LOW_MEMORY_EVENT = "LOW_MEMORY";

/** Logs events that the system reports. */
export function* listenForSystemEvents(): SagaGenerator<void> {
  const events = eventChannel<SystemEvent>((emit) => systemInfo.subscribe((event) => emit(event ?? {})));
  try {
    for (;;) {
      const { type } = yield* take(events);
      if (type) logGeneral(type === MEMORY_EVENT ? LOW_MEMORY_EVENT : type);
    }
  } finally {
    events.close();
  }
}

/** Warns once in a run when the device and its location are in different time zones, since deadlines would be wrong. */
export function* deviceTimezoneWatcher(): SagaGenerator<void> {
  const { payload } = yield* take(setSettings);
  if (!(yield* select(selectShowInAppNotifications))) return;
  const serverTimezone = payload.data.timezone;
  if (!serverTimezone || agreesWithDevice(serverTimezone)) return;
  const mismatch = "The device and server timezone do not match";
  logGeneral("Timezone mismatch", { "%error": mismatch, serverTimezone, deviceTimezone: locale.timeZone() });
  yield* put(addToast(getToast("TIMEZONE_DIFFERENCE")));
}

function* lookForCameras(): SagaGenerator<void> {
  try {
    const positions: readonly CameraPosition[] = yield* call(availableCameras);
    const [frontCamera, rearCamera] = [positions.includes("front"), positions.includes("rear")];
    yield* put(updateHardwareCapabilities({ frontCamera, rearCamera }));
    if (!frontCamera && !rearCamera) yield* put(updateClockPictureSettings(false));
  } catch (error) {
    // The cameras stay unknown, so the next screen that needs one asks again.
    onError("CAMERAS_NOT_FOUND_OUT", error);
  }
}

export function* cameraWatcher(): SagaGenerator<void> {
  yield* takeEvery(checkAvailableCameras, lookForCameras);
}
