import { device } from "../../platform/device";
import { updates } from "../../platform/updates";
import { canLauncherAskForKevraUpdate } from "../kiosk/launcher";
import { getAppVersionData } from "./appVersionData";
import { isNotInstalledFromAppStore } from "./installation";

/** The ways to a newer version: from the store, by the launcher, or over the air into the installed application. */
type UpdateRoad = "store" | "launcher" | "overTheAir";

/** The way to a newer version. Null when there is none, or no way to it. */
export const findUpdate = async (): Promise<UpdateRoad | null> => {
  const { isLatestVersion } = await getAppVersionData();
  // A browser has neither store nor launcher, so all its updates come over the air.
  if (isLatestVersion || device.info.platform === "web") return (await updates.check()) ? "overTheAir" : null;
  if (!(await isNotInstalledFromAppStore())) return "store";
  return (await canLauncherAskForKevraUpdate()) ? "launcher" : null;
};
