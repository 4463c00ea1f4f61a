import { isRecord, parseJson } from "../core/records/json";
import { STORAGE_KEY } from "../core/storageKeys";
import { keyValue } from "../platform/keyValue";
import { DeviceMode } from "../state/auth/deviceAuth";

/** Whether the device is shared, and otherwise its owner. Contains no secrets. */
export interface PersonalMode {
  readonly deviceMode: DeviceMode;
  /** Database id. */
  readonly personId: string | null;
}

const shared: PersonalMode = { deviceMode: DeviceMode.Shared, personId: null };

/** Written for every new connection, so that a device that was wiped doesn't return to its former owner. */
export const storePersonalMode = (locationId: string, mode: PersonalMode): Promise<void> =>
  keyValue.set(STORAGE_KEY.PERSONAL_MODE_CREDENTIALS, JSON.stringify({ locationId, ...mode }));

/** Only valid for the location for which it was stored. At any other one the device is shared. */
export const getPersonalMode = async (locationId: string): Promise<PersonalMode> => {
  const stored = parseJson((await keyValue.get(STORAGE_KEY.PERSONAL_MODE_CREDENTIALS)) ?? "null");
  if (!isRecord(stored) || stored.locationId !== locationId) return shared;
  const deviceMode = Object.values(DeviceMode).find((mode) => mode === stored.deviceMode);
  return {
    deviceMode: deviceMode ?? DeviceMode.Shared,
    personId: typeof stored.personId === "string" ? stored.personId : null,
  };
};
