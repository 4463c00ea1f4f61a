import { logLabels } from "../../core/logging";
import { getErrorMessage } from "../../core/text/errorMessage";
import { kiosk } from "../../platform/kiosk";
import { isNotInstalledFromAppStore } from "../versions/installation";
import { launcherNeedsKevraUpdate } from "./launcher";

const log = (details: Readonly<Record<string, unknown>>): void =>
  void logLabels("TARVO_LAUNCHER_UPDATE", { details });

/** An old launcher has to be updated by this application. If that needs a permission, asks for it. */
export const checkPermissionForUpdate = async (askForPermission: () => Promise<void>): Promise<void> => {
  try {
    if (!(await isNotInstalledFromAppStore()) || !(await launcherNeedsKevraUpdate())) return;
    if (await kiosk.canInstallApps()) return;
    log({ stepCompleted: "showUpdateModal" });
    void askForPermission();
  } catch (error) {
    log({
      stepFailed: "checkForUpdateNeeded",
      error: `Could not tell if Launcher can self-update; doing nothing. Error: ${getErrorMessage(error)}`,
    });
  }
};

let isStarted = false;

/** Downloads the newest launcher if the old one can't update itself. Only once in a run, unless `isForced`. */
export const startLauncherUpdate = async (isForced: boolean): Promise<void> => {
  try {
    if (!(await isNotInstalledFromAppStore())) return;
    const isNeeded = await launcherNeedsKevraUpdate();
    log({ stepCompleted: "checkForUpdateNeeded", result: isNeeded ? "needed" : "not needed" });
    if (!isNeeded) return;
    const canInstall = await kiosk.canInstallApps();
    log({ stepCompleted: "hasInstallPermissions", result: canInstall });
    if (!canInstall || (isStarted && !isForced)) return;
    log({ stepCompleted: "launcherDownloadStarted" });
    isStarted = true;
    await kiosk.startLauncherDownload();
  } catch (error) {
    log({
      stepFailed: "launcherDownloadStarted",
      error: `Unexpected error while checking for "Install unknown apps" permissions: ${getErrorMessage(error)}`,
    });
  }
};
