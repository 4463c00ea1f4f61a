import { findVersion } from "../../core/application/versions";
import { domain, storeVersion } from "../../core/constants";
import { plainClient } from "../../http/apiClient";

const LONGEST_WAIT = 10_000;

/** The version of the application that the platform's store offers. Fails where nobody knows it. */
export const getAppstoreAppVersion = async (appId: string): Promise<string> => {
  const { data } = await plainClient.get(`${domain}${storeVersion}/${encodeURIComponent(appId)}`, {
    timeout: LONGEST_WAIT,
  });
  const version = findVersion(JSON.stringify(data));
  if (!version) throw new Error("The store names no version");
  return version;
};
