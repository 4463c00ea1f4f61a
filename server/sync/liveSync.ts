import type { Server as HttpServer } from "node:http";
import { Server, type Socket } from "socket.io";
import { MobileAppCommand, PhysicalDevice } from "../../app/database/entities";
import type { TableRows } from "../../app/http/syncHttpClient";
import { TOKEN_HEADER } from "../connection/access";
import type { SyncedTable } from "../data/tables";
import { headerOf } from "../http/call";
import type { Services } from "../services";
import { readRows, storeRows } from "./syncUp";

const ACKNOWLEDGEMENT_TIMEOUT = 10_000;

/** Devices report the outcome of their commands in this way only. */
const comesUpLive = ({ name, syncUp }: SyncedTable) => syncUp || name === MobileAppCommand.tableName;

interface FromDevice {
  syncUp(updates: unknown): void;
  /** A line for the remote console of developers. */
  log(entry: unknown): void;
}

interface ToDevice {
  syncDown(updates: readonly TableRows[], acknowledge: (answer: unknown) => void): void;
}

interface Holder {
  deviceId: string;
  locationId: string;
}

type LiveSocket = Socket<FromDevice, ToDevice, Record<string, never>, Holder>;

/** Hears of changed rows like the location's devices, all but the one that has sent them. */
export type RowListener = (
  updates: readonly TableRows[],
  exceptDeviceId: string | undefined,
  locationId: string,
) => void;

/** Rows that travel at once, beside the regular sync, which brings the same rows again. */
export function attachLiveSync(http: HttpServer, services: Services, onRows?: RowListener) {
  const io = new Server<FromDevice, ToDevice, Record<string, never>, Holder>(http, {
    // The client sends credentials, so the caller's own address has to be named.
    cors: { origin: true, credentials: true },
    serveClient: false,
  });

  io.use((socket, next) => {
    const { headers } = socket.handshake;
    const holder = services.tokens.read(headerOf(headers, TOKEN_HEADER));
    const isAllowed =
      holder !== undefined &&
      holder.kind !== "account" &&
      holder.locationId === headerOf(headers, "kevra_location_id") &&
      holder.companyId === headerOf(headers, "kevra_company_id") &&
      services.registry.device(holder.deviceId)?.state !== "deleted";
    if (!isAllowed) return next(new Error("The token does not fit the location"));
    socket.data = { deviceId: holder.deviceId, locationId: holder.locationId };
    next();
  });

  const push = (locationId: string, updates: readonly TableRows[], exceptDeviceId?: string) => {
    // Each device has the record of its own hardware only.
    const shared = updates.filter(({ table }) => table !== PhysicalDevice.tableName);
    const listeners = [...(io.sockets.sockets.values() as Iterable<LiveSocket>)].filter(
      ({ data }) => data.locationId === locationId && data.deviceId !== exceptDeviceId,
    );
    if (shared.length === 0 || (listeners.length === 0 && !onRows)) return;
    // Devices hold this version from now on. Reading the clock makes sure that the next change gets a later time.
    services.database(locationId).clock.read();
    onRows?.(shared, exceptDeviceId, locationId);
    for (const socket of listeners)
      // Without an acknowledgement nothing is lost: the next regular sync brings the rows.
      socket.timeout(ACKNOWLEDGEMENT_TIMEOUT).emit("syncDown", shared, () => undefined);
  };

  io.on("connection", (socket: LiveSocket) => {
    socket.on("syncUp", (updates) => {
      const { deviceId, locationId } = socket.data;
      try {
        const database = services.database(locationId);
        const rows = readRows(updates, ["rows"], comesUpLive);
        const { changed } = storeRows(database, rows, { deviceId });
        push(locationId, changed, deviceId);
      } catch (error) {
        // The event has no answer; the rows come again with the regular sync.
        console.error("Live rows refused:", error instanceof Error ? error.message : error);
      }
    });
  });

  /** Ends the lines of a device that was removed: what happens at the location is no longer for it. */
  const cutOff = (deviceId: string) => {
    for (const socket of io.sockets.sockets.values() as Iterable<LiveSocket>)
      if (socket.data.deviceId === deviceId) socket.disconnect();
  };

  return { push, cutOff, close: () => io.close() };
}
