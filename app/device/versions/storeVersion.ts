import { findVersion } from "../../core/application/versions";
import { domain, storeVersion } from "../../core/constants";
import { plainClient } from "../../http/apiClient";

const LONGEST_WAIT = 10_000;

/** The newest version in the platform's store. Fails when it isn't known. */
export const getAppstoreAppVersion = async (appId: string): Promise<string> => {
  const { data } = await plainClient.get(`${domain}${storeVersion}/${encodeURIComponent(appId)}`, {
    timeout: LONGEST_WAIT,
  });
  const version = findVersion(JSON.stringify(data));
  if (!version) throw new Error("The store names no version");
  return version;
};
