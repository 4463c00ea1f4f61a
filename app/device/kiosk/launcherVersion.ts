import { logLabels } from "../../core/logging";
import { kiosk } from "../../platform/kiosk";

/** What the launcher's module says when no launcher is installed. */
export const NO_LAUNCHER_VERSION = "0.0.0";

/** The launcher's version. Null when there is none, or it doesn't tell. */
export const getTarvoLauncherVersionAsync = async (): Promise<string | null> => {
  const name = (await kiosk.getLauncherVersion())?.name ?? NO_LAUNCHER_VERSION;
  return name === NO_LAUNCHER_VERSION ? null : name;
};

export const logTarvoLauncherDetails = async (): Promise<void> => {
  if (!kiosk.isSupported) return;
  const version = await kiosk.getLauncherVersion();
  logLabels("REPORT_LAUNCHER_DETAILS", {
    launcher: { versionName: version?.name, versionCode: version?.code },
  });
};
