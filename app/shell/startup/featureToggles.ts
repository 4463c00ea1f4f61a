/*
 * Loads the feature toggles into the store and applies those that steer the database and live
 * sync. The store is updated first, then the database manager, and last the live connection,
 * unless the caller skips it. It can run again at any time, since each run sets the switches anew
 * and changes the connection just when its state differs from the wanted one.
 */
import { dispatchAction, getState } from "../../core/store/bridge";
import { dbManager } from "../../database";
import { type DeviceAuthState, selectDeviceAuthState } from "../../state/auth/deviceAuth";
import { type FeatureToggles, isFeatureEnabled, setFeatureToggles } from "../../state/featureToggles";
import { readFeatureToggles } from "../../state/readFeatureToggles";

/** Opens or closes the live connection of the location as the toggles say, on any device. */
export const handleLiveSync = async (
  featureToggles: FeatureToggles,
  deviceAuth: DeviceAuthState,
): Promise<void> => {
  const { locationId } = deviceAuth;
  if (!locationId) return;
  const { getLineAddress, SyncManager } = await import("../../sync/live/SyncManager");
  // The toggle switches something off, so the result is true while it is off, or when its override
  // is on.
  const isWanted = isFeatureEnabled(
    "MOBILE_DISABLE_LIVE_SYNC",
    "MOBILE_DISABLE_LIVE_SYNC_OVERRIDE",
  )({ featureToggles });
  const isOpen = SyncManager.checkHasConnection(locationId);
  if (isOpen && !isWanted) await SyncManager.closeConnection(locationId);
  if (!isOpen && isWanted) await SyncManager.establishConnection(getLineAddress(deviceAuth));
};

/** Reads the feature toggles. `skipLiveSync` is for the start, when the live connection decides for itself. */
export const hydrateFeatureToggles = async ({ skipLiveSync = false } = {}): Promise<void> => {
  const featureToggles = await readFeatureToggles();
  await dispatchAction(setFeatureToggles(featureToggles));
  // The same reading applies here: with `MOBILE_USE_DEFAULT_DB_CONNECTION` at 1 and no override
  // this gives false, and the quick connection is turned off.
  const isOn = (toggle: string) => isFeatureEnabled(toggle, `${toggle}_OVERRIDE`)({ featureToggles });
  dbManager.enableNonBlockingQuery(isOn("MOBILE_USE_DEFAULT_QUERY_EXECUTION"));
  dbManager.enableQuickConnection(isOn("MOBILE_USE_DEFAULT_DB_CONNECTION"));
  if (!skipLiveSync) await handleLiveSync(featureToggles, await getState(selectDeviceAuthState));
};
