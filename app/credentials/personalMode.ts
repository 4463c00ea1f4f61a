import { isRecord } from "../core/records/json";
import { STORAGE_KEY } from "../core/storageKeys";
import { keyValue } from "../platform/keyValue";
import { DeviceMode } from "../state/auth/deviceAuth";

/** How a device is used, and by whom when it is one person's. No secret is among it. */
export interface PersonalMode {
  readonly deviceMode: DeviceMode;
  /** Database id. */
  readonly personId: string | null;
}

const shared: PersonalMode = { deviceMode: DeviceMode.Shared, personId: null };

/** Every new connection writes this, so that a wiped device never comes back as its former owner's. */
export const storePersonalMode = (locationId: string, mode: PersonalMode): Promise<void> =>
  keyValue.set(STORAGE_KEY.PERSONAL_MODE_CREDENTIALS, JSON.stringify({ locationId, ...mode }));

const parse = (text: string): unknown => {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
};

/** Holds for the location that it was chosen for; at any other the device is shared. */
export const getPersonalMode = async (locationId: string): Promise<PersonalMode> => {
  const stored = parse((await keyValue.get(STORAGE_KEY.PERSONAL_MODE_CREDENTIALS)) ?? "null");
  if (!isRecord(stored) || stored.locationId !== locationId) return shared;
  const deviceMode = Object.values(DeviceMode).find((mode) => mode === stored.deviceMode);
  return {
    deviceMode: deviceMode ?? DeviceMode.Shared,
    personId: typeof stored.personId === "string" ? stored.personId : null,
  };
};
