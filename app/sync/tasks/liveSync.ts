import { call, type SagaGenerator, select, take } from "typed-redux-saga";
import { isFlagEnabled } from "../../core/application/devFlags";
import { device } from "../../platform/device";
import { kiosk } from "../../platform/kiosk";
import {
  deviceAuthResponse,
  DeviceMode,
  selectDeviceAuthState,
  selectDeviceMode,
  selectLocationId,
  selectSharedToken,
  updateItem,
} from "../../state/auth/deviceAuth";
import { isFeatureEnabled } from "../../state/featureToggles";
import { getLineAddress, SyncManager } from "../live/SyncManager";

const selectIsAllowed = isFeatureEnabled("MOBILE_DISABLE_LIVE_SYNC", "MOBILE_DISABLE_LIVE_SYNC_OVERRIDE");

/**
 * Devices that several people share have a live connection, so that they see each other's work at once. In a browser no
 * device counts as a kiosk, so all shared ones have it.
 */
function* checkIsWanted(): SagaGenerator<boolean> {
  if (isFlagEnabled("FORCE_LIVE_SYNC")) return true;
  if (!(yield* select(selectIsAllowed))) return false;
  const isShared = (yield* select(selectDeviceMode)) === DeviceMode.Shared;
  return (isShared && device.info.platform === "web") || (yield* call(() => kiosk.isPresent()));
}

/** Keeps the live connection open while the device is at its location. */
export function* liveSync(): SagaGenerator<never> {
  const locationId = (yield* select(selectLocationId)) ?? "";
  let isWanted = yield* checkIsWanted();
  try {
    for (;;) {
      const token = yield* select(selectSharedToken);
      const address = getLineAddress(yield* select(selectDeviceAuthState));
      if (isWanted) yield* call(SyncManager.establishConnection, address);
      while ((yield* select(selectSharedToken)) === token) yield* take([deviceAuthResponse, updateItem]);
      // A connection keeps its first token, so it is opened anew with the next one. On any device, changed feature
      // toggles may have opened or closed it meanwhile.
      isWanted = SyncManager.checkHasConnection(locationId);
      if (isWanted) yield* call(SyncManager.closeConnection, locationId);
    }
  } finally {
    yield* call(SyncManager.closeConnection, locationId);
  }
}
