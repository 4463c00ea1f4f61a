import type { Saga } from "redux-saga";
import { authSaga } from "../../auth/tasks/session";
import { navigationPersistence } from "../../router/persistNavigation";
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
 * Tasks that are needed for the first screen. They start before anything is drawn and are part of the first script, so
 * an area's other tasks belong into its `area.ts`.
 */
export const rootTasks: readonly Saga[] = [
  startupRoot,
  i18nSaga,
  authSaga,
  appStateWatcher,
  backgroundWatcher,
  damagedDatabaseWatcher,
  deepLinkWatcher,
  networkWatcher,
  updateStatusWatcher,
  navigationPersistence,
  externalDisplayPersistence,
];
