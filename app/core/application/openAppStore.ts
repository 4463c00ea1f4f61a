import { device } from "../../platform/device";
import { links } from "../../platform/links";
import { updates } from "../../platform/updates";
import { getAppId } from "./appInfo";

/** The application's page in the platform's store. */
export const openAppStore = (): Promise<void> =>
  links.open(
    device.info.platform === "android"
      ? `https://play.google.com/store/apps/details?id=${getAppId()}`
      : `https://apps.apple.com/app/${getAppId()}`,
  );

/** Brings the newest version, or leads to the store that has it. A browser needs none. */
export const getNewVersion = async (): Promise<"done" | "unavailable"> => {
  if (device.info.platform === "web") return updates.install();
  await openAppStore();
  return "done";
};
