import { call, put, type SagaGenerator, select, take } from "typed-redux-saga";
import { deviceAuthResponse, updateItem } from "../../auth/state/actions";
import { selectDeviceAuthState, selectLocationId } from "../../auth/state/deviceAuth";
import { isFlagEnabled } from "../../core/devFlags";
import { isFeatureEnabled } from "../../core/featureToggles";
import { getSocketSyncUrl } from "../../graphql/http";
import { kiosk } from "../../platform/kiosk";
import { SyncManager } from "../live/SyncManager";
import { updateSyncItems } from "./actions";

const selectIsAllowed = isFeatureEnabled("MOBILE_DISABLE_LIVE_SYNC", "MOBILE_DISABLE_LIVE_SYNC_OVERRIDE");

function* checkIsWanted(): SagaGenerator<boolean> {
  if (isFlagEnabled("FORCE_LIVE_SYNC")) return true;
  return (yield* select(selectIsAllowed)) && (yield* call(() => kiosk.isPresent()));
}

function* waitForNewToken(token: string): SagaGenerator<void> {
  while ((yield* select(selectDeviceAuthState)).graphQLToken === token)
    yield* take([deviceAuthResponse, updateItem]);
}

/** Keeps a line to the server open for as long as the device stays at its location. */
export function* liveSync(): SagaGenerator<void> {
  const id = (yield* select(selectLocationId)) ?? "";
  while (yield* checkIsWanted()) {
    const connection = yield* select(selectDeviceAuthState);
    const [token, companyId] = [connection.graphQLToken ?? "", connection.companyId ?? ""];
    const domain = getSocketSyncUrl(connection.customDomain || null);
    const line = yield* call(SyncManager.establishConnection, { locationId: id, companyId, token, domain });
    if (line.checkIsConnected()) yield* put(updateSyncItems({ liveSyncConnected: true }));
    // A line keeps the token with which it was opened.
    yield* waitForNewToken(token);
    yield* call(SyncManager.closeConnection, id);
  }
}
