import { call, put, type SagaGenerator, select, take } from "typed-redux-saga";
import { isFlagEnabled } from "../../core/application/devFlags";
import { getSocketSyncUrl } from "../../http";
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
import { updateSyncItems } from "../../state/syncInfo";
import { SyncManager } from "../live/SyncManager";

const selectIsAllowed = isFeatureEnabled("MOBILE_DISABLE_LIVE_SYNC", "MOBILE_DISABLE_LIVE_SYNC_OVERRIDE");

/** Several people at several tablets of one kitchen must see each other's work. No browser counts as a kiosk. */
function* checkIsWanted(): SagaGenerator<boolean> {
  if (isFlagEnabled("FORCE_LIVE_SYNC")) return true;
  if (!(yield* select(selectIsAllowed))) return false;
  const isShared = (yield* select(selectDeviceMode)) === DeviceMode.Shared;
  return (isShared && device.info.platform === "web") || (yield* call(() => kiosk.isPresent()));
}

function* openLine(locationId: string): SagaGenerator<void> {
  const { graphQLToken, companyId, customDomain } = yield* select(selectDeviceAuthState);
  const domain = getSocketSyncUrl(customDomain || null);
  const line = yield* call(SyncManager.establishConnection, {
    locationId,
    companyId: companyId ?? "",
    token: graphQLToken ?? "",
    domain,
  });
  if (line.checkIsConnected()) yield* put(updateSyncItems({ liveSyncConnected: true }));
}

/** Keeps a line to the server open for as long as the device stays at its location. */
export function* liveSync(): SagaGenerator<never> {
  const locationId = (yield* select(selectLocationId)) ?? "";
  let isWanted = yield* checkIsWanted();
  try {
    for (;;) {
      const token = yield* select(selectSharedToken);
      if (isWanted) yield* openLine(locationId);
      while ((yield* select(selectSharedToken)) === token) yield* take([deviceAuthResponse, updateItem]);
      // A line keeps the token with which it was opened. Changed feature toggles open and close it on any device.
      isWanted = SyncManager.checkHasConnection(locationId);
      if (isWanted) yield* call(SyncManager.closeConnection, locationId);
    }
  } finally {
    yield* call(SyncManager.closeConnection, locationId);
  }
}
