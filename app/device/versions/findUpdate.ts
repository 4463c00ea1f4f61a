import { device } from "../../platform/device";
import { updates } from "../../platform/updates";
import { canLauncherAskForKevraUpdate } from "../kiosk/launcher";
import { getAppVersionData } from "./appVersionData";
import { isNotInstalledFromAppStore } from "./installation";

/** How this device comes to a newer version: from its store, by its launcher, or over the air into the running build. */
type UpdateRoad = "store" | "launcher" | "overTheAir";

/** Null where there is none, or no way to it. */
export const findUpdate = async (): Promise<UpdateRoad | null> => {
  const { isLatestVersion } = await getAppVersionData();
  // A page has neither store nor launcher: whatever is newer comes the same way.
  if (isLatestVersion || device.info.platform === "web") return (await updates.check()) ? "overTheAir" : null;
  if (!(await isNotInstalledFromAppStore())) return "store";
  return (await canLauncherAskForKevraUpdate()) ? "launcher" : null;
};
