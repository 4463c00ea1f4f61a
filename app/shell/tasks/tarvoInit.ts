import { call, put, type SagaGenerator } from "typed-redux-saga";
import { onError } from "../../core/logging";
import { logTarvoLauncherDetails } from "../../device/kiosk/launcherVersion";
import { kiosk } from "../../platform/kiosk";
import { updatePreferenceIn } from "../../state/settings/deviceSettings";

/** Hides the banner for a missing network on the maker's own tablets, which can print labels without one. */
export function* tarvoInit(): SagaGenerator<void> {
  try {
    if (!(yield* call(() => kiosk.isPresent()))) return;
    yield* put(updatePreferenceIn(["banner", "offline", "visible"], false));
    yield* call(logTarvoLauncherDetails);
  } catch (error) {
    onError("KIOSK_NOT_SET_UP", error);
  }
}
