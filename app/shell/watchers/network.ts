import { eventChannel } from "redux-saga";
import { call, put, select, takeLatest } from "typed-redux-saga";
import { NETWORK_STATUS, type NetworkStatus, domain, webHealthCheck } from "../../core/constants";
import { logGeneral } from "../../core/logging";
import { plainClient } from "../../http";
import { network } from "../../platform/network";
import { selectIsDeviceOnline, syncDown, updateSyncItem } from "../../state/syncInfo";

const TRIES = 3;

/** Whether the server answers. The platform may be wrong about the network. */
export const isConnected = async (): Promise<boolean> => {
  for (let attempt = 0; attempt < TRIES; attempt += 1) {
    try {
      await plainClient.get(domain + webHealthCheck, { timeout: 1000 });
      return true;
    } catch {
      // The next try may succeed.
    }
  }
  return false;
};

function* networkChanged(type: NetworkStatus) {
  const isUncertain = type === NETWORK_STATUS.NONE || type === NETWORK_STATUS.UNKNOWN;
  // The server is only asked when the platform is uncertain.
  const isConnectedResponse = isUncertain ? yield* call(isConnected) : null;
  const status = !isUncertain ? type : isConnectedResponse ? NETWORK_STATUS.WIFI : NETWORK_STATUS.NONE;
  logGeneral("Network Connection Changed", { netInfoResponse: type, isConnectedResponse });
  const wasOnline = yield* select(selectIsDeviceOnline);
  yield* put(updateSyncItem("connectivityStatus", status));
  // Back online: a sync fetches other people's changes and tries failed files again. Otherwise it could take a quarter
  // of an hour.
  if (!wasOnline && (yield* select(selectIsDeviceOnline))) yield* put(syncDown());
}

export function* networkWatcher() {
  const changes = eventChannel<NetworkStatus>((emit) => network.subscribe(({ type }) => emit(type)));
  yield* takeLatest(changes, networkChanged);
}
