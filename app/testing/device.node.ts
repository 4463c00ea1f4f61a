import type { Saga, Task } from "redux-saga";
import type { RunningServer } from "../../server";
import { toasterReducer } from "../core/toaster";
import { dbManager, migrateUp } from "../database";
import { deviceManagerReducer } from "../peripherals/state/deviceManager";
import { setDataFolder } from "../platform/dataFolder.node";
import { routerReducer } from "../router/state";
import { deviceAuthReducer, deviceAuthResponse } from "../state/auth/deviceAuth";
import { personAuthReducer } from "../state/auth/personAuth";
import { storedLocationsReducer } from "../state/auth/storedLocations";
import { featureTogglesReducer, setFeatureToggle } from "../state/featureToggles";
import { deviceSettingsReducer } from "../state/settings/deviceSettings";
import { syncInfoReducer } from "../state/syncInfo";
import { systemReducer } from "../state/system";
import { initialSync } from "../sync/initialSync";
import { fileDownloadReducer } from "../sync/state/fileDownload";
import { fileUploadReducer } from "../sync/state/fileUpload";
import type { connectDevice } from "./connectDevice.node";
import { openStore } from "./store";

/** The simulation runs this without the areas, which know the way to every screen. */
const reducers = {
  deviceAuth: deviceAuthReducer,
  deviceManager: deviceManagerReducer,
  deviceSettings: deviceSettingsReducer,
  featureToggles: featureTogglesReducer,
  fileDownload: fileDownloadReducer,
  fileUpload: fileUploadReducer,
  personAuth: personAuthReducer,
  router: routerReducer,
  storedLocations: storedLocationsReducer,
  syncInfo: syncInfoReducer,
  system: systemReducer,
  toaster: toasterReducer,
};

export interface DeviceOptions {
  readonly server: Pick<RunningServer, "address">;
  readonly folder: string;
  /** As the server gave it; the device finds its data in the folder again. */
  readonly connection: Pick<Awaited<ReturnType<typeof connectDevice>>, "credentials" | "locationId">;
}

/** This process as one of the server's devices, which at first has an empty database. */
export const openDevice = async ({ server, folder, connection }: DeviceOptions) => {
  setDataFolder(folder);
  const store = openStore(reducers);
  const { credentials, locationId } = connection;
  const { deviceId, deviceKey } = credentials;
  store.dispatch(deviceAuthResponse({ deviceId, deviceKey, locationId, customDomain: server.address }));
  // Rows travel when a test asks for it.
  store.dispatch(setFeatureToggle("MOBILE_DISABLE_LIVE_SYNC", true));
  await dbManager.useDB(`${locationId}.db`);
  const { write } = dbManager.connections;
  const { resyncTables, resyncMigrations } = await migrateUp(write);
  const tasks: Task[] = [];
  const start = (saga: Saga): Task => {
    const task = store.runTask(saga);
    tasks.push(task);
    return task;
  };
  const run = (saga: Saga): Promise<unknown> => start(saga).toPromise();

  return {
    errors: store.errors,
    locationId,
    write,
    run,
    dispatch: store.dispatch,
    start,
    addModules: store.addModules,
    download: () => run(() => initialSync(write, resyncTables, resyncMigrations)),
    get state() {
      return store.state;
    },
    close: async () => {
      for (const task of tasks) task.cancel();
      if (dbManager.currentDB) await dbManager.closeAllConnections();
    },
  };
};
