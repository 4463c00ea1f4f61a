import { isRecord, parseJson } from "../core/records/json";
import { STORAGE_KEY } from "../core/storageKeys";
import { keyValue } from "../platform/keyValue";
import { DeviceMode } from "../state/auth/deviceAuth";

/** Whether the device is shared, and otherwise its owner. Contains no secrets. */
export interface PersonalMode {
  readonly deviceMode: DeviceMode;
  /** The id of their account. Some servers give accounts the ids of their people. */
  readonly personId: string | null;
}

const shared: PersonalMode = { deviceMode: DeviceMode.Shared, personId: null };

/** By location, since a device can be somebody's own at one and shared at another. */
const readModes = async (): Promise<{ readonly [locationId: string]: unknown }> => {
  const stored = parseJson((await keyValue.get(STORAGE_KEY.PERSONAL_MODE_CREDENTIALS)) ?? "null");
  if (!isRecord(stored)) return {};
  // Devices that were connected some time ago know of their last connection only.
  return typeof stored.locationId === "string" ? { [stored.locationId]: stored } : stored;
};

/** Written for every new connection, so that a device that was wiped doesn't return to its former owner. */
export const storePersonalMode = async (locationId: string, mode: PersonalMode): Promise<void> => {
  const modes = { ...(await readModes()), [locationId]: mode };
  await keyValue.set(STORAGE_KEY.PERSONAL_MODE_CREDENTIALS, JSON.stringify(modes));
};

/** A location for which nothing is stored has a shared device. */
export const getPersonalMode = async (locationId: string): Promise<PersonalMode> => {
  const stored = (await readModes())[locationId];
  if (!isRecord(stored)) return shared;
  const deviceMode = Object.values(DeviceMode).find((mode) => mode === stored.deviceMode);
  return {
    deviceMode: deviceMode ?? DeviceMode.Shared,
    personId: typeof stored.personId === "string" ? stored.personId : null,
  };
};
