import { existsSync, mkdirSync, rmSync } from "node:fs";
import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { join } from "node:path";
import {
  deviceStatus as deviceStatusPath,
  getAuthCodes,
  graphQLApiPath,
  graphQLDeviceAuth,
  graphQLUserAuth,
  refreshToken,
  userGrants,
  webHealthCheck,
} from "../app/core/constants";
import { clock } from "../app/platform/clock";
import {
  authCodes,
  companyGrants,
  deactivate,
  deviceSignIn,
  forgotPassword,
  grantedCompanies,
  personSignIn,
  refresh,
  userSignIn,
} from "./connection/accounts";
import { deviceStatus } from "./connection/deviceStatus";
import { Tokens } from "./connection/tokens";
import { controlRoutes, type PassTime } from "./control";
import { attempt } from "./data/attempt";
import { LocationDatabase } from "./data/locationDatabase";
import { DataInUseError, Registry } from "./data/registry";
import { RowChanges } from "./data/rowChanges";
import { entrance, registerDemo, runDemo } from "./demo";
import { printersInUse } from "./demo/printers";
import { bringBluetoothDevices } from "./demo/probes";
import { Faults } from "./faults";
import { feedbackFile, feedbackRoutes } from "./feedback";
import { fileRoutes } from "./files";
import { graphQL } from "./graphql";
import { serveApplication } from "./http/application";
import type { Routes } from "./http/call";
import { createListener } from "./http/listener";
import { logFile, logRoutes } from "./logs";
import { pageRoutes } from "./pages";
import { attachPrinters } from "./printers/bridge";
import { createPrinters } from "./printers/routes";
import type { VirtualPrinter } from "./printers/virtualPrinter";
import { createBluetoothDevices } from "./probes/routes";
import { VirtualProbe } from "./probes/virtualProbe";
import { runProcesses } from "./processes/run";
import { createScale } from "./scales/routes";
import type { VirtualScale } from "./scales/virtualScale";
import { sensorRoutes } from "./sensors/routes";
import { runSensors } from "./sensors/run";
import type { Services } from "./services";
import { releaseWork } from "./sync/leavers";
import { attachLiveSync, type RowListener } from "./sync/liveSync";
import { syncRoutes } from "./sync/routes";
import { versionRoutes } from "./versions";
import { weatherRoutes } from "./weather";

export type { Fault, FaultRule } from "./faults";
export type { RowListener } from "./sync/liveSync";
export { entrance };

interface ServerOptions {
  /** Folder for all data of the server. Created if missing. */
  readonly dataDir: string;
  /** If 0 or missing, any free port is used. */
  readonly port?: number;
  /** Folder of the built application, if the server should serve it too. */
  readonly applicationFolder?: string;
  /** Without it, the clock of the application in the same process. */
  readonly clock?: { now(): number };
  readonly onRows?: RowListener;
  /** With it, callers can move the clock, switch faults and read tables over HTTP. Only for tests in other processes. */
  readonly passTime?: PassTime;
}

export interface RunningServer {
  readonly address: string;
  readonly port: number;
  readonly faults: Faults;
  readonly entrance: typeof entrance;
  readonly registry: Registry;
  /** Only pages of this machine can reach them. */
  readonly printers: readonly VirtualPrinter[];
  readonly probes: readonly VirtualProbe[];
  readonly scale: VirtualScale;
  /** A location's tables; without an id those of the first one. */
  database(locationId?: string): LocationDatabase;
  close(): Promise<void>;
}

const REGISTRY = "registry.db";

const listen = (http: Server, port: number) =>
  new Promise<number>((resolve, reject) => {
    http.once("error", reject);
    http.listen(port, "127.0.0.1", () => resolve((http.address() as AddressInfo).port));
  });

/** Refuses while another server uses the folder, and where none has been: what is there is somebody's own. */
export function removeData(dataDir: string): void {
  const registry = join(dataDir, REGISTRY);
  const kept = [join(dataDir, "locations"), join(dataDir, "files"), logFile(dataDir), feedbackFile(dataDir)];
  if (existsSync(registry)) {
    try {
      new Registry(registry).close();
    } catch (error) {
      // A damaged registry can't be opened. It goes with the rest.
      if (error instanceof DataInUseError) throw error;
    }
  } else if (kept.some((path) => existsSync(path)))
    throw new Error(
      `No server has kept its data in ${dataDir}, so what is there stays. Name another folder with --data.`,
    );
  // The registry last, so that a removal which breaks off can be done again.
  for (const path of [...kept, registry]) rmSync(path, { recursive: true, force: true });
}

/**
 * The locations' tables. A location's database opens when somebody first asks for it. Each time that it is asked for,
 * the lists of the day are there, and sensors and processes are where the clock has brought them.
 */
function createDatabases(
  dataDir: string,
  filesFolder: string,
  now: () => number,
  getAddress: () => string,
  announce: Services["pushRows"],
) {
  const folder = join(dataDir, "locations");
  mkdirSync(folder, { recursive: true });
  const open = new Map<
    string,
    { readonly database: LocationDatabase; readonly keepUp: ReturnType<typeof runDemo> }
  >();
  return {
    get: (locationId: string): LocationDatabase => {
      let location = open.get(locationId);
      if (!location) {
        const database = new LocationDatabase(join(folder, `${locationId}.db`), now);
        location = { database, keepUp: runDemo(locationId, database, now, filesFolder, getAddress()) };
        open.set(locationId, location);
        // Older servers left it to them.
        attempt(database, () => releaseWork(new RowChanges(database)));
      }
      const { database, keepUp } = location;
      const lists = keepUp();
      const seconds = Math.floor(now() / 1000);
      const changed = [runSensors, runProcesses].flatMap(
        (run) => attempt(database, () => run(database, seconds)) ?? [],
      );
      announce(locationId, [...lists, ...changed]);
      return database;
    },
    close: (): void => {
      for (const { database } of open.values()) database.close();
    },
  };
}

const createRoutes = (services: Services, { dataDir, passTime }: ServerOptions): Routes => ({
  [`GET ${webHealthCheck}`]: () => ({ body: { status: "ok" } }),
  [`POST ${deviceStatusPath}`]: (call) => deviceStatus(services, call),
  [`POST ${getAuthCodes}`]: (call) => authCodes(services, call),
  [`POST ${graphQLUserAuth}`]: (call) => userSignIn(services, call),
  [`GET ${userGrants}`]: (call) => grantedCompanies(services, call),
  [`GET ${userGrants}/*`]: (call) => companyGrants(services, call),
  [`POST ${graphQLDeviceAuth}`]: (call) => deviceSignIn(services, call),
  [`POST ${graphQLDeviceAuth}/person`]: (call) => personSignIn(services, call),
  [`GET ${refreshToken}`]: (call) => refresh(services, call),
  "POST /v1/login/forgotPassword": forgotPassword,
  "POST /api/DeactivateConnectedDevices": (call) => deactivate(services, call),
  [`POST ${graphQLApiPath}`]: (call) => graphQL(services, call),
  ...syncRoutes(services),
  ...sensorRoutes(services),
  ...fileRoutes(services),
  ...logRoutes(dataDir),
  ...versionRoutes,
  ...pageRoutes,
  ...weatherRoutes(services.now),
  ...feedbackRoutes(dataDir),
  ...(passTime ? controlRoutes(services, passTime) : {}),
});

export async function startServer(options: ServerOptions): Promise<RunningServer> {
  const now = () => (options.clock ?? clock).now();
  const filesFolder = join(options.dataDir, "files");
  // A request that is on its way while the server ends the connection would be lost, so the client ends connections.
  const http = createServer({ keepAliveTimeout: 0 });
  const getAddress = () => `http://localhost:${(http.address() as AddressInfo).port}`;
  const databases = createDatabases(options.dataDir, filesFolder, now, getAddress, (...change) =>
    liveSync.push(...change),
  );
  const registry = new Registry(join(options.dataDir, REGISTRY));
  await registerDemo(registry);

  const faults = new Faults();
  const { printers, routes: printerRoutes } = createPrinters(printersInUse);
  const { air, routes: bluetoothRoutes } = createBluetoothDevices(bringBluetoothDevices());
  const { scale, routes: scaleRoutes, attach: attachScale } = createScale("virtual-scale");
  const services: Services = {
    registry,
    tokens: new Tokens(registry, now),
    faults,
    filesFolder,
    now,
    database: databases.get,
    carriedOut: new Map(),
    pushRows: (...change) => liveSync.push(...change),
    removeDevice: (deviceId) => {
      registry.setDeviceState(deviceId, "deleted");
      liveSync.cutOff(deviceId);
    },
  };
  http.on(
    "request",
    createListener({
      routes: { ...createRoutes(services, options), ...printerRoutes, ...bluetoothRoutes, ...scaleRoutes },
      faults,
      now,
      fallback: options.applicationFolder
        ? serveApplication(options.applicationFolder)
        : () => ({ status: 404, body: { error: "Not found" } }),
    }),
  );
  const liveSync = attachLiveSync(http, services, options.onRows);
  const detachPrinters = attachPrinters(http, printers);
  const detachBluetooth = air.attach(http);
  const detachScale = attachScale(http);

  const closeDatabases = () => {
    databases.close();
    registry.close();
  };
  const port = await listen(http, options.port ?? 0).catch((error: unknown) => {
    closeDatabases();
    throw error;
  });

  return {
    address: getAddress(),
    port,
    faults,
    entrance,
    registry,
    printers,
    probes: air.devices.filter((device) => device instanceof VirtualProbe),
    scale,
    database: (locationId = registry.locations()[0]?.id ?? "") => databases.get(locationId),
    async close() {
      const closed = liveSync.close();
      detachPrinters();
      detachBluetooth();
      detachScale();
      http.closeAllConnections();
      await closed;
      closeDatabases();
    },
  };
}
