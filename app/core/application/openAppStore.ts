import { device } from "../../platform/device";
import { links } from "../../platform/links";
import { getAppId } from "./appInfo";

/** The application's page in the platform's store. */
export const openAppStore = (): Promise<void> =>
  links.open(
    device.info.platform === "android"
      ? `https://play.google.com/store/apps/details?id=${getAppId()}`
      : `https://apps.apple.com/app/${getAppId()}`,
  );
