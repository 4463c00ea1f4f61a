import type { Saga, Task } from "redux-saga";
import type { RunningServer } from "../../server";
import type { Tasks } from "../core/store/moduleTasks";
import { dbManager, migrateUp } from "../database";
import { setDataFolder } from "../platform/dataFolder.node";
import { rootReducers } from "../shell/store/rootReducers";
import { deviceAuthResponse } from "../state/auth/deviceAuth";
import { setFeatureToggle } from "../state/featureToggles";
import { initialSync } from "../sync/initialSync";
import type { connectDevice } from "./connectDevice.node";
import { openStore, together } from "./store";

export interface DeviceOptions {
  readonly server: Pick<RunningServer, "address">;
  readonly folder: string;
  /** The server's answer when the device was connected. With it, a device finds its data in the folder again. */
  readonly connection: Pick<Awaited<ReturnType<typeof connectDevice>>, "credentials" | "locationId">;
}

/** Makes this process one of the server's devices. Its database is empty at first. */
export const openDevice = async ({ server, folder, connection }: DeviceOptions) => {
  setDataFolder(folder);
  const store = openStore(rootReducers);
  const { credentials, locationId } = connection;
  const { deviceId, deviceKey } = credentials;
  store.dispatch(deviceAuthResponse({ deviceId, deviceKey, locationId, customDomain: server.address }));
  // Without the live connection, rows are only sent and received when a test asks for it.
  store.dispatch(setFeatureToggle("MOBILE_DISABLE_LIVE_SYNC", true));
  await dbManager.useDB(`${locationId}.db`);
  const { write } = dbManager.connections;
  const { resyncTables, resyncMigrations } = await migrateUp(write);
  const tasks: Task[] = [];
  const start = (saga: Saga | Tasks): Task => {
    const task = store.runTask(typeof saga === "function" ? saga : together(saga));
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
