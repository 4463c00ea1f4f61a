import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { Reducer } from "redux";
import type { Saga } from "redux-saga";
import { type RunningServer, startServer } from "../../server";
import { connectDevice } from "../../server/testDevice";
import { deviceAuthResponse } from "../auth/state/actions";
import { deviceAuthReducer } from "../auth/state/deviceAuth";
import { personAuthReducer } from "../auth/state/personAuth";
import { storedLocationsReducer } from "../auth/state/storedLocations";
import { connectStore } from "../core/store/bridge";
import { toasterReducer } from "../core/toaster";
import { dbManager, migrateUp } from "../database";
import { clock } from "../platform/clock";
import { setDataFolder } from "../platform/dataFolder.node";
import { routerReducer } from "../shell/router/state";
import { createDynamicStore } from "../shell/store/dynamicStore";
import { initialSync } from "./initialSync";
import { fileDownloadReducer } from "./state/fileDownload";
import { fileUploadReducer } from "./state/fileUpload";
import { syncInfoReducer } from "./state/syncInfo";

const reducers = {
  deviceAuth: deviceAuthReducer,
  fileDownload: fileDownloadReducer,
  fileUpload: fileUploadReducer,
  personAuth: personAuthReducer,
  router: routerReducer,
  storedLocations: storedLocationsReducer,
  syncInfo: syncInfoReducer,
  toaster: toasterReducer,
};
type State = { readonly [Slice in keyof typeof reducers]: ReturnType<(typeof reducers)[Slice]> };

interface SentRequest {
  readonly path: string;
  readonly body: Readonly<Record<string, unknown>>;
}

/** Notes what the device sends, and lets a test act while an answer is on its way. */
const watchRequests = () => {
  const { fetch } = globalThis;
  const sent: SentRequest[] = [];
  const waiting: { readonly path: string; readonly act: (body: SentRequest["body"]) => unknown }[] = [];
  globalThis.fetch = async (input, init) => {
    const path = new URL(new Request(input).url).pathname;
    const body = JSON.parse(typeof init?.body === "string" ? init.body : "{}") as SentRequest["body"];
    sent.push({ path, body });
    const answer = await fetch(input, init);
    const at = waiting.findIndex((entry) => entry.path === path);
    if (at >= 0) await waiting.splice(at, 1)[0]?.act(body);
    return answer;
  };
  return {
    sent,
    /** Once, after the server has done its part and before the device hears of it. */
    beforeAnswer: (path: string, act: (body: SentRequest["body"]) => unknown) =>
      void waiting.push({ path, act }),
    release: () => void (globalThis.fetch = fetch),
  };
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
    reducers: reducers as Readonly<Record<string, Reducer>>,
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
      return store.getState() as State;
    },
    close: async () => {
      if (dbManager.currentDB) await dbManager.closeAllConnections();
    },
  };
};

export type TestLocation = Awaited<ReturnType<typeof startTestLocation>>;

/** The local server with one device. */
export const startTestLocation = async () => {
  const folder = mkdtempSync(join(tmpdir(), "kevra-sync-"));
  const server = await startServer({ dataDir: join(folder, "server"), clock });
  const connection = await connectDevice(server.address);
  const requests = watchRequests();
  const device = await openDevice({ server, folder: join(folder, "device"), connection });
  const { close } = device;
  return Object.assign(device, {
    connection,
    server,
    requests,
    /** Where the file store keeps what a row names as its `s3File`. */
    storedFile: (s3File: unknown) => join(folder, "server", "files", String(s3File)),
    async stop() {
      requests.release();
      await close();
      await server.close();
      rmSync(folder, { recursive: true, force: true });
    },
  });
};
