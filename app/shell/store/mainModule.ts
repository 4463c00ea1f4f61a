import type { StoreModule } from "../../core/store/dynamicStore";
import { refreshStorageInfo, systemSagas } from "../../device/tasks/resources";
import { keepLogbookRangeCurrent } from "../../logbook/state/keepRangeCurrent";
import { settingsRoot } from "../../settings/tasks/saveSettings";
import { syncRoot } from "../../sync";
import { serverChanges } from "../startup/serverChanges";
import { checkAppVersion } from "../tasks/checkAppVersion";
import { tarvoInit } from "../tasks/tarvoInit";

/** The tasks of a running, connected location, one line each. */
export const MainModule: StoreModule = {
  id: "app-module",
  sagas: [
    serverChanges,
    settingsRoot,
    syncRoot,
    refreshStorageInfo,
    systemSagas,
    checkAppVersion,
    tarvoInit,
    keepLogbookRangeCurrent,
  ],
};
