import { getAppId } from "../../core/application/appInfo";
import { compareVersion, findVersion } from "../../core/application/versions";
import { appVersion, domain } from "../../core/constants";
import { STORAGE_KEY } from "../../core/storageKeys";
import { plainClient } from "../../http";
import { device } from "../../platform/device";
import { keyValue } from "../../platform/keyValue";
import { isNotInstalledFromAppStore } from "./installation";
import { getAppstoreAppVersion } from "./storeVersion";

export interface AppVersionData {
  readonly installedVersion: string;
  readonly latestVersion: string;
  readonly isLatestVersion: boolean;
  readonly isRecentVersion: boolean;
}

const VERSION_KEY = "x-amz-meta-kevraversion";
const LONGEST_WAIT = 10_000;

/** Asks the maker's server for the newest version, for applications that didn't come from a store. */
const getAppVersionFromHost = async (): Promise<string | undefined> => {
  const options = { timeout: LONGEST_WAIT };
  const { headers } = await plainClient.request("head", domain + appVersion, undefined, options);
  return findVersion(headers[VERSION_KEY]);
};

const fetchLatest = async (): Promise<string | undefined> => {
  try {
    return (await isNotInstalledFromAppStore())
      ? await getAppVersionFromHost()
      : await getAppstoreAppVersion(getAppId());
  } catch {
    // The version stored last is used instead.
    return undefined;
  }
};

/** Compares the installed version with the newest known one. */
export const getAppVersionData = async (): Promise<AppVersionData> => {
  const [fetched, stored] = await Promise.all([fetchLatest(), keyValue.get(STORAGE_KEY.LATEST_APP_VERSION)]);
  if (fetched && fetched !== stored) await keyValue.set(STORAGE_KEY.LATEST_APP_VERSION, fetched);
  const installedVersion = device.info.version;
  const latestVersion = fetched ?? stored ?? installedVersion;
  // Only developers' builds have letters in their version.
  const isOwnBuild = /[a-z]/i.test(installedVersion);
  const lead = (tolerance: string) => compareVersion(latestVersion, installedVersion, tolerance) || 0;
  const difference = compareVersion(latestVersion, installedVersion, "0.5.100");
  return {
    installedVersion,
    latestVersion,
    isLatestVersion: isOwnBuild || Object.is(difference, 0) || difference === -1,
    isRecentVersion: isOwnBuild || lead("100.5.100") <= 0,
  };
};
