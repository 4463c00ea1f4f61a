import { device } from "../../platform/device";
import { systemInfo } from "../../platform/systemInfo";

/** Name of the application that has installed this one. Only known on Android. */
export const getAppInstaller = async (): Promise<string | null> =>
  device.info.platform === "android" ? systemInfo.installer() : null;

const PACKAGE_INSTALLER = "com.google.android.packageinstaller";
const OWN_INSTALLER = /^com\.kevra(\.[a-z]+)+$/;

/** Whether updates come from the maker and not from a store. */
export const isNotInstalledFromAppStore = async (): Promise<boolean> => {
  if (device.info.platform === "ios") return false;
  const installer = await getAppInstaller();
  return installer === null || installer === PACKAGE_INSTALLER || OWN_INSTALLER.test(installer);
};
