import { all, call, fork, join, put, select, take, takeLatest } from "typed-redux-saga";
import { hasOwnerLeft } from "../../auth/deviceOwner";
import { getDeviceConnection } from "../../auth/tasks/deviceConnection";
import { autoLoginPerson } from "../../auth/tasks/session";
import { AppCommandRouter } from "../../core/application/AppCommandRouter";
import { AppMon } from "../../core/application/appMon";
import { attempt } from "../../core/async/attempt";
import { pause } from "../../core/async/pause";
import { MOCK_DEVICE_KEY } from "../../core/constants";
import { type FollowUp, logGeneral, onError } from "../../core/logging";
import { recallCorrection } from "../../core/time/serverTime";
import { hydrateStoredLocations } from "../../credentials/storedLocations";
import { refreshGraphQLCredentials, updateGraphQLToken } from "../../credentials/tokens";
import {
  type MigrationResult,
  DatabaseReplacedError,
  dbManager,
  explainFailure,
  migrateUp,
} from "../../database";
import { mayRestart } from "../../device/mayRestart";
import { sqlite } from "../../platform/sqlite";
import { updates } from "../../platform/updates";
import { findRoute, startAt } from "../../router";
import { HOME_ROOT } from "../../router/paths";
import { SETUP_ROUTES } from "../../router/setupRoutes";
import { hydrateSettings } from "../../settings/tasks/hydrateSettings";
import {
  downloadApprove,
  selectDeviceMode,
  selectIsPersonalOrEmployeeDevice,
} from "../../state/auth/deviceAuth";
import type { LocationCredentials } from "../../state/auth/storedLocations";
import { selectStartupError, setStartupError, setStartupStep, startup } from "../../state/startup";
import { initialSyncDone, setSyncDownScreenState, syncDownDone, updateSyncItem } from "../../state/syncInfo";
import { connectDB } from "../../sync/connectDB";
import { readLastSync, timeOfSync } from "../../sync/engine/lastSync";
import { screenAreas } from "../areas";
import { handleUncaughtSagaException } from "../store/uncaughtError";
import { connectRemoteConsole } from "./connectRemoteConsole";
import { getAuthInfo } from "./context";
import { setCrashMetadata } from "./crashMetadata";
import { performDiagnosticReport } from "./diagnosticReport";
import { hydrateFeatureToggles } from "./featureToggles";
import { settings } from "./settings";
import { getStartRoute, readWaitForSync } from "./startRoute";
import { tellOfLostChanges } from "./tellOfLostChanges";

/** Downloads the location or some of its tables. Loaded when needed, since most starts don't. */
function* download({ resyncTables, resyncMigrations }: MigrationResult) {
  const { initialSync } = yield* call(() => import("../../sync/initialSync"));
  yield* call(initialSync, dbManager.connections.write, resyncTables, resyncMigrations);
}

function* runInitialSyncFlow(
  authInfo: LocationCredentials,
  isConnectionNew: boolean,
  migrations: MigrationResult,
) {
  if (isConnectionNew) {
    yield* put(setStartupStep("INITIAL_DOWNLOAD"));
    yield* put(startAt(SETUP_ROUTES.INITIAL_DOWNLOAD));
    logGeneral("DEVICE_MODE", { deviceMode: yield* select(selectDeviceMode) });
    yield* take(downloadApprove);
    if (yield* select(selectIsPersonalOrEmployeeDevice))
      yield* call(updateGraphQLToken, authInfo.personalQraphQLToken, true);
  }
  yield* put(setStartupStep("INITIAL_SYNC"));
  yield* put(startAt(SETUP_ROUTES.INITIAL_SYNC));
  yield* download(migrations);
  if (migrations.replacesDamaged) yield* put(setStartupError(null));
}

/** Milliseconds between later tries to download some tables again. Each can hold up what people enter meanwhile. */
const PAUSE_OF_RENEWAL = 600_000;

/** Downloads some tables again while the device is in use. After a failure it waits until a sync has come through. */
function* renewTables(migrations: MigrationResult) {
  for (let wait = 0; ; wait = PAUSE_OF_RENEWAL) {
    try {
      return yield* download(migrations);
    } catch (error) {
      onError("RESYNC_FAILED", error, { json: JSON.stringify(migrations.resyncTables) });
    }
    yield* call(pause, wait);
    yield* take(syncDownDone);
  }
}

/** Milliseconds in which only the first screen reads the database. */
const TIME_FOR_THE_FIRST_SCREEN = 2000;

function* postStartup(context: LocationCredentials) {
  try {
    yield* call(settings);
  } catch (error) {
    // Reported as an uncaught error: without the company's time zone and rules, deadlines and punches would be wrong.
    // It isn't thrown, since that would end the start.
    handleUncaughtSagaException(error as Error, { sagaStack: "postStartup" });
  }
  yield* call(attempt, "CRASH_METADATA_NOT_SET", setCrashMetadata);
  yield* call(pause, TIME_FOR_THE_FIRST_SCREEN);
  yield* call(attempt, "SIDE_WORK_NOT_DONE", async () => (await import("./sideWork")).doSideWork(context));
}

/**
 * Prepares everything for the first route. Gives whether the location was downloaded. `mark` logs how long each part
 * took.
 */
function* prepare(mark: FollowUp) {
  // Starts the database engine while the credentials are read. An error shows again when the database is opened.
  sqlite.list().catch(() => {});
  const correction = yield* fork(attempt, "CLOCK_CORRECTION_NOT_READ", recallCorrection);
  const storedLocations = yield* fork(hydrateStoredLocations);
  const { authInfo, isConnectionNew } = yield* call(getDeviceConnection);
  yield* join(correction);
  mark("STARTUP_LOCATION_KNOWN");
  yield* call(connectDB, authInfo);
  mark("STARTUP_DATABASE_OPEN");
  // The database is open, so no other tab uses the old version, and a waiting update can take over. Not when a link or
  // notification was opened, which the new version would forget.
  if (!AppCommandRouter.isAwaited())
    yield* fork(attempt, "UPDATE_NOT_STARTED", () => updates.finishUpdate(mayRestart));
  if (yield* select(selectStartupError)) yield* put(setStartupError(null));
  const context = yield* call(getAuthInfo, dbManager, authInfo);
  const migrations = yield* call(migrateUp, dbManager.connections.write);
  for (const file of migrations.unknownMigrations) logGeneral("UNKNOWN_MIGRATION", { file });
  // Shown on the screen of the download that follows.
  if (migrations.replacesDamaged === "ALL_KEPT")
    yield* put(setStartupError(new DatabaseReplacedError("The database was damaged")));
  // A location that was opened before had a database. If that is gone, so is what it had to send.
  const isDatabaseGone = migrations.isNew && authInfo.accessTimestamp !== undefined;
  yield* fork(tellOfLostChanges, migrations.replacesDamaged === "SOME_LOST" || isDatabaseGone);
  const lastSynced = yield* call(readLastSync, dbManager.connections.read);
  const refreshToken = () =>
    refreshGraphQLCredentials({ useCached: true, caller: "startup", deviceKey: authInfo.deviceKey });
  // Only a download needs the token right away.
  if (lastSynced > 0) yield* fork(attempt, "TOKEN_NOT_REFRESHED", refreshToken);
  else yield* call(refreshToken);

  const needsDownload = context.deviceKey !== MOCK_DEVICE_KEY && (isConnectionNew || lastSynced === 0);
  if (context.deviceKey !== MOCK_DEVICE_KEY) {
    if (needsDownload) yield* runInitialSyncFlow(authInfo, isConnectionNew, migrations);
    else if (migrations.resyncTables.length > 0) yield* fork(renewTables, migrations);
  }
  if (lastSynced > 0) yield* put(updateSyncItem("lastSynced", timeOfSync(lastSynced)));
  yield* put(initialSyncDone());
  mark("STARTUP_DATA_READY");

  yield* join(storedLocations);
  yield* all([call(hydrateSettings), call(hydrateFeatureToggles, { skipLiveSync: true })]);
  if (yield* call(hasOwnerLeft)) {
    const { leaveWithOwner } = yield* call(() => import("../../auth/tasks/ownerLeft"));
    yield* leaveWithOwner();
  }
  yield* call(autoLoginPerson, authInfo.personalQraphQLToken);
  yield* fork(postStartup, context);
  mark("STARTUP_SETTINGS_READ");
  return needsDownload;
}

function* openFirstRoute(isDownloadFresh: boolean) {
  const waitForSync = yield* call(readWaitForSync);
  const route = yield* call(getStartRoute, waitForSync);
  if (waitForSync && !isDownloadFresh) {
    // `SyncDownProgressLoader` opens the route after the sync.
    yield* put(setSyncDownScreenState(true, route));
    yield* put(startAt(HOME_ROOT));
  } else {
    yield* call(attempt, "FIRST_SCREEN_NOT_READ", async () =>
      findRoute(screenAreas, route)?.route.readFirst?.(),
    );
    yield* put(startAt(route));
  }
}

/** Runs from the launch to the first route. Only connecting and downloading may wait for the server. */
function* runStartup() {
  const mark = logGeneral("startup");
  AppMon.setDelayFromAppStart("startupBeginDelay");
  yield* fork(attempt, "REMOTE_CONSOLE_NOT_CONNECTED", connectRemoteConsole);
  try {
    yield* openFirstRoute(yield* prepare(mark));
    yield* put(setStartupStep("STARTUP_COMPLETE"));
    AppMon.setDelayFromAppStart("startupDoneDelay.0");
  } catch (error) {
    const report = yield* call(performDiagnosticReport);
    onError("STARTUP_FAILED", error, { json: JSON.stringify(report) });
    yield* put(setStartupStep("STARTUP_FAILED"));
    yield* put(setStartupError(yield* call(explainFailure, error)));
    yield* put(startAt(SETUP_ROUTES.STARTUP_FAILED));
  }
}

/** A new `startup` ends the running sequence with everything that it has started. */
export function* startupRoot() {
  yield* takeLatest(startup, runStartup);
}
