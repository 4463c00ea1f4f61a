import { call, put, type SagaGenerator } from "typed-redux-saga";
import { onError } from "../../core/logging";
import { logTarvoLauncherDetails } from "../../device/kiosk/launcherVersion";
import { kiosk } from "../../platform/kiosk";
import { updatePreferenceIn } from "../../state/settings/deviceSettings";

/** The maker's own tablets print labels without a network as well, so nobody there is told that it is missing. */
export function* tarvoInit(): SagaGenerator<void> {
  try {
    if (!(yield* call(() => kiosk.isPresent()))) return;
    yield* put(updatePreferenceIn(["banner", "offline", "visible"], false));
    yield* call(logTarvoLauncherDetails);
  } catch (error) {
    onError("KIOSK_NOT_SET_UP", error);
  }
}
