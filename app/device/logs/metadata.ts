import { normalizeAppVersion } from "../../core/application/versions";
import { getContextInfo } from "../../core/context";
import { STORAGE_KEY } from "../../core/storageKeys";
import { keyValue } from "../../platform/keyValue";
import { CFG_DEVICE_ID, configLogData } from "./configRecord";

type Identity = Readonly<Record<string, string | null>>;

/** The device's ids. Before the start has read them, those of the last run. */
const getIdentity = async (): Promise<Identity> => {
  const { deviceId, locationId, companyId } = getContextInfo();
  const stored = await keyValue.get(STORAGE_KEY.SKARV_METADATA);
  if (!deviceId) return stored ? (JSON.parse(stored) as Identity) : {};
  const identity = { [CFG_DEVICE_ID]: deviceId, locationId, companyId };
  const text = JSON.stringify(identity);
  if (text !== stored) await keyValue.set(STORAGE_KEY.SKARV_METADATA, text);
  return identity;
};

/** Tells the log service which device the entries come from. It doesn't get the device's key. */
export const getVeskMetadata = async (): Promise<Readonly<Record<string, unknown>>> => {
  const config = await configLogData();
  return {
    ...config,
    sortableAppVersion: normalizeAppVersion(String(config.appVersion)),
    ...(await getIdentity()),
  };
};
