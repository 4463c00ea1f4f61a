import type { Saga } from "redux-saga";
import { authRoot } from "../../auth";
import { deviceRoot } from "../../device/tasks/rootTask";
import { listsBackground } from "../../lists/tasks/rootTask";
import { navigationPersistence } from "../../router/persistNavigation";
import { fileDownloadSaga, fileUploadSaga } from "../../sync";
import { startupRoot } from "../startup/sequence";
import { i18nSaga } from "../tasks/languages";
import { externalDisplayPersistence } from "../visuals/persistence";
import { appStateWatcher } from "../watchers/appState";
import { backgroundWatcher } from "../watchers/background";
import { damagedDatabaseWatcher } from "../watchers/damagedDatabase";
import { deepLinkWatcher } from "../watchers/deepLinks";
import { networkWatcher } from "../watchers/network";
import { updateStatusWatcher } from "../watchers/updateStatus";

/**
 * The tasks that run as long as the application does, one line each. They start before anything is drawn; who needs
 * the database waits for `initialSyncDone`.
 */
export const rootTasks: readonly Saga[] = [
  startupRoot,
  i18nSaga,
  authRoot,
  appStateWatcher,
  backgroundWatcher,
  damagedDatabaseWatcher,
  deepLinkWatcher,
  networkWatcher,
  updateStatusWatcher,
  navigationPersistence,
  externalDisplayPersistence,
  deviceRoot,
  fileDownloadSaga,
  fileUploadSaga,
  listsBackground,
];
