import { logGeneral } from "../core/logging";
import { type SecureItem, secureStore } from "../platform/secureStore";

const config = {
  keychainService: "KevraKeychain",
  sharedPreferencesName: "KevraSharedPreferences",
  kSecAttrAccessible: "kSecAttrAccessibleAfterFirstUnlock",
} as const;

/** Older versions have stored secrets without the last setting. */
const legacyConfig = {
  keychainService: config.keychainService,
  sharedPreferencesName: config.sharedPreferencesName,
};

/** The key under which older versions have stored the device's only location. */
export const LEGACY_DEVICE_AUTH_INFO_KEY = "DEVICE_AUTH_INFO_KEY";

/** What is stored already: writing a secret is slow on some devices, and mostly changes nothing. */
const written = new Map<string, string>();

const getItem = (key: string): Promise<string | null> => {
  logGeneral("SecureStorage getItem", { key });
  return secureStore.get(key, config);
};

const getAllItems = (): Promise<readonly (readonly SecureItem[])[]> => {
  logGeneral("SecureStorage getAllItems");
  return secureStore.getAll(config);
};

const deleteItem = async (key: string): Promise<void> => {
  logGeneral("SecureStorage deleteItem", { key });
  written.delete(key);
  await secureStore.remove(key, config);
};

/** Stores the device's secrets: the credentials for each location as JSON, by the location's id. */
export const SecureStorage = {
  async setItem(key: string, value: string): Promise<string> {
    if (written.get(key) === value) return value;
    logGeneral("SecureStorage setItem", { key, valueType: typeof value });
    written.delete(key);
    await secureStore.set(key, value, config);
    written.set(key, value);
    return value;
  },

  getItem,
  getAllItems,
  deleteItem,

  async clearAsync(): Promise<void> {
    const [items = []] = await getAllItems();
    await Promise.all(items.map(({ key }) => deleteItem(key)));
    written.clear();
  },

  getLegacyAuthInfo(): Promise<string | null> {
    logGeneral("SecureStorage getLegacyAuthInfo");
    return secureStore.get(LEGACY_DEVICE_AUTH_INFO_KEY, legacyConfig);
  },
};
