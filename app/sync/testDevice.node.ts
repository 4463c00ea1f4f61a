import type { Saga } from "redux-saga";
import type { RunningServer } from "../../server";
import type { connectDevice } from "../../server/testDevice";
import { connectStore } from "../core/store/bridge";
import { createDynamicStore } from "../core/store/dynamicStore";
import { toasterReducer } from "../core/toaster";
import { dbManager, migrateUp } from "../database";
import { setDataFolder } from "../platform/dataFolder.node";
import { routerReducer } from "../router/state";
import { deviceAuthReducer, deviceAuthResponse } from "../state/auth/deviceAuth";
import { personAuthReducer } from "../state/auth/personAuth";
import { storedLocationsReducer } from "../state/auth/storedLocations";
import { featureTogglesReducer } from "../state/featureToggles";
import { deviceSettingsReducer } from "../state/settings/deviceSettings";
import { syncInfoReducer } from "../state/syncInfo";
import { systemReducer } from "../state/system";
import { initialSync } from "./initialSync";
import { fileDownloadReducer } from "./state/fileDownload";
import { fileUploadReducer } from "./state/fileUpload";

const reducers = {
  deviceAuth: deviceAuthReducer,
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
  const errors: Error[] = [];
  const store = createDynamicStore({
    reducers,
    middleware: [],
    onUncaughtError: (error) => void errors.push(error),
  });
  connectStore({ ...store, onAction: () => () => {} });
  const { credentials, locationId } = connection;
  const { deviceId, deviceKey } = credentials;
  store.dispatch(deviceAuthResponse({ deviceId, deviceKey, locationId, customDomain: server.address }));
  await dbManager.useDB(`${locationId}.db`);
  const { write } = dbManager.connections;
  const { resyncTables, resyncMigrations } = await migrateUp(write);
  const run = (saga: Saga): Promise<unknown> => store.runTask(saga).toPromise();

  return {
    errors,
    locationId,
    write,
    run,
    dispatch: store.dispatch,
    start: (saga: Saga) => store.runTask(saga),
    download: () => run(() => initialSync(write, resyncTables, resyncMigrations)),
    get state() {
      return store.getState();
    },
    close: async () => {
      if (dbManager.currentDB) await dbManager.closeAllConnections();
    },
  };
};
