import { call, type SagaGenerator, takeLatest } from "typed-redux-saga";
import {
  AUTH_CODE_ACCEPTED,
  DEVICE_APPROVED,
  DEVICE_CONFIRMED,
  INVALID_AUTH_CODE,
} from "../../core/constants";
import { logGeneral, onError } from "../../core/logging";
import { STORAGE_KEY } from "../../core/storageKeys";
import { getState } from "../../core/store/bridge";
import { getMinRequiredAuthInfo, LocationDataService } from "../../credentials/locationData";
import { storePersonalMode } from "../../credentials/personalMode";
import { hydrateStoredLocations } from "../../credentials/storedLocations";
import { hasStatus } from "../../http/hasStatus";
import { keyValue } from "../../platform/keyValue";
import { type DeviceAuthFields, DeviceMode, selectDeviceAuthState } from "../../state/auth/deviceAuth";
import { initialSyncDone } from "../../state/syncInfo";
import { waitForConnection } from "../../sync/tasks/waitForConnection";
import { askServer, getDefaultDeviceName } from "../deviceStatus";

/** Connects the device to a further location while another is open. Gives the server's last answer. */
const connect = async (authCode: string): Promise<DeviceAuthFields> => {
  const { customDomain } = await getState(selectDeviceAuthState);
  const deviceName = getDefaultDeviceName();
  const accepted = await askServer({ deviceMode: DeviceMode.Shared, authCode }, {});
  if (!hasStatus(accepted, AUTH_CODE_ACCEPTED)) return accepted;
  const approval = await askServer(accepted, { deviceName });
  if (!hasStatus(approval, DEVICE_APPROVED)) return approval;
  const { deviceKey, statusCode } = approval;
  const confirmation = await askServer(accepted, { deviceName, deviceKey, statusCode });
  if (hasStatus(confirmation, DEVICE_CONFIRMED)) {
    // The token is fetched when the location is opened.
    const record = getMinRequiredAuthInfo({ ...approval, customDomain });
    await storePersonalMode(record.locationId, { deviceMode: DeviceMode.Shared, personId: null });
    await LocationDataService.setLocationData(record.locationId, record);
  }
  return confirmation;
};

const parseCodes = (text: string | null): readonly string[] => {
  const codes: unknown = JSON.parse(text ?? "[]");
  return Array.isArray(codes) ? codes.map(String) : [];
};

/** Removes a code from the list once the device is connected with it, or the server doesn't know it. */
const connectPending = async (codes: readonly string[]): Promise<void> => {
  let waiting = codes;
  for (const code of codes) {
    const answer = await connect(code);
    logGeneral("PENDING_LOCATION", { statusCode: String(answer.statusCode) });
    if (![DEVICE_CONFIRMED, INVALID_AUTH_CODE].some((status) => hasStatus(answer, status))) continue;
    waiting = waiting.filter((other) => other !== code);
    await keyValue.set(STORAGE_KEY.PENDING_AUTH_CODES, JSON.stringify(waiting));
  }
};

/** After the first screen, connects the device to the locations whose codes are stored on it. */
export function* authenticatePendingLocations(): SagaGenerator<void> {
  yield* takeLatest(initialSyncDone, function* () {
    try {
      const codes = parseCodes(yield* call(() => keyValue.get(STORAGE_KEY.PENDING_AUTH_CODES)));
      if (codes.length === 0) return;
      yield* waitForConnection();
      yield* call(connectPending, codes);
    } catch (error) {
      // The next start tries again.
      onError("PENDING_LOCATIONS_ERROR", error);
    }
    yield* call(hydrateStoredLocations);
  });
}
