import type { Socket } from "socket.io-client";
import { logSyncDown, onError } from "../../core/logging";
import { dispatchAction } from "../../core/store/bridge";
import { nowInSeconds } from "../../core/time";
import { type Connection, dbManager } from "../../database";
import {
  findEntity,
  ItemAudit,
  ItemAuditHasPeripheral,
  ItemAuditValue,
  ItemResult,
  ItemResultHasItemFlag,
  ItemResultHasPeripheral,
  ItemResultSubListInstance,
  ItemResultValue,
  ListInstance,
  WorkOrderInstance,
  WorkOrderInstanceProperty,
} from "../../database/entities";
import { AUTH_TOKEN_HEADER, type TableRows } from "../../http";
import { createQueue } from "../../platform/createQueue";
import { syncDown, updateSyncItems } from "../../state/syncInfo";
import { commitLiveUpdates } from "../engine/commit";
import { nextDownload } from "../engine/receive";
import { commitReceivedTables } from "../engine/receivedTables";
import type { LiveConnection, LiveRecord } from "./connections";
import { sendWaitingOutcomes } from "./outcomes";

export interface LiveSyncAddress {
  readonly locationId: string;
  readonly companyId: string;
  /** The device's own token. */
  readonly token: string;
  readonly domain: string;
  readonly port?: number;
}

const STANDARD_PORT = 443;

/** Lists come whole with a download. People would take the few answers that come before for all of a list. */
const LISTS = [
  ListInstance,
  ItemResult,
  ItemResultValue,
  ItemResultHasPeripheral,
  ItemResultHasItemFlag,
  ItemResultSubListInstance,
  ItemAudit,
  ItemAuditValue,
  ItemAuditHasPeripheral,
  WorkOrderInstance,
  WorkOrderInstanceProperty,
].map(({ tableName }) => tableName);
const isOfLists = ({ table }: TableRows): boolean => (LISTS as readonly string[]).includes(table);

const toTableRows = ({ table, row }: LiveRecord): TableRows => {
  const columns = findEntity(table)?.columns ?? [];
  const keys = columns.flatMap(({ name, syncUp }) => (syncUp && name in row ? [name] : []));
  return { table, keys, rows: [keys.map((key) => row[key] ?? null)] };
};

/** Writes rows from the live line. If this fails, a download brings them. */
export const writeLiveUpdates = async (
  database: Connection,
  updates: readonly TableRows[],
  receiptTime: number,
): Promise<void> => {
  if (!database.isDbConnected()) return;
  try {
    await commitReceivedTables(updates, (rows) => commitLiveUpdates(database, rows, receiptTime));
  } catch (error) {
    logSyncDown.error("LIVE_SYNC_DOWN_ERROR", error);
    void dispatchAction(syncDown());
  }
};

/** A connection to the server that sends and receives single rows at once, beside the regular synchronisation. */
export class SyncConnection implements LiveConnection {
  private socket: Socket | undefined;
  private database: Connection | null = null;
  /** Rows are written in the order in which they came. */
  private readonly inTurn = createQueue();
  /** Resolves when this device has what others changed before the line was there. */
  private missed = Promise.resolve();
  private isClosed = false;
  private giveUp: () => void = () => {};

  constructor(readonly address: LiveSyncAddress) {}

  /** Gives whether the connection was made. After a failure the socket tries again by itself. */
  async connect(): Promise<boolean> {
    const { locationId, companyId, token, domain, port } = this.address;
    const { io } = await import("socket.io-client");
    this.database = await dbManager.getConnection(locationId);
    if (this.isClosed) return false;
    const socket = io(port && port !== STANDARD_PORT ? `${domain}:${port}` : domain, {
      withCredentials: true,
      extraHeaders: {
        kevra_location_id: locationId,
        kevra_company_id: companyId,
        [AUTH_TOKEN_HEADER]: token,
      },
    });
    this.socket = socket;
    socket.on("disconnect", () => void this.showConnected(false));
    socket.on("syncDown", (...message) => this.onDataReceived(message));
    return new Promise((resolve) => {
      this.giveUp = () => resolve(false);
      const failed = (error: unknown) => {
        onError("LIVE_SYNC_CONNECTION_ERROR", error);
        resolve(false);
      };
      socket.on("connect_error", failed);
      socket.on("connect", () => {
        socket.off("connect_error", failed);
        void this.showConnected(true);
        sendWaitingOutcomes(locationId);
        // What others changed before the line was there didn't come over it. The answer to a sync that is still on its way may be
        // older than the line, too.
        this.missed = nextDownload();
        void dispatchAction(syncDown());
        resolve(socket.connected);
      });
    });
  }

  checkIsConnected(): boolean {
    return this.socket?.connected ?? false;
  }

  /**
   * Sends the records at once. Without a connection they are dropped, since the regular synchronisation sends them too.
   */
  syncUp(records: LiveRecord | readonly LiveRecord[] = []): void {
    const updates = [records].flat().map(toTableRows);
    if (updates.length > 0) this.socket?.emit("syncUp", updates);
  }

  trySyncUp(records?: LiveRecord | readonly LiveRecord[]): void {
    try {
      if (!this.checkIsConnected()) throw new Error("Socket not connected");
      this.syncUp(records);
    } catch (error) {
      onError("LIVE_SYNC_UP_ERROR", error);
    }
  }

  forceReconnect(): void {
    this.socket?.io.engine?.close();
  }

  disconnect(): void {
    this.isClosed = true;
    this.socket?.close();
    this.giveUp();
  }

  private showConnected(liveSyncConnected: boolean): Promise<void> {
    return dispatchAction(updateSyncItems({ liveSyncConnected }));
  }

  private onDataReceived(message: readonly unknown[]): void {
    const receiptTime = nowInSeconds();
    const updates = message[0] as readonly TableRows[];
    const acknowledge = message.length > 1 ? message.at(-1) : undefined;
    // Confirms that the rows have come, not that they are written: the next sync would bring them again.
    if (typeof acknowledge === "function") acknowledge({ status: "ok" });
    else logSyncDown("LIVE_SYNC_DOWN_ACK_NOT_FOUND", { tables: updates.map(({ table }) => table) });
    const { database } = this;
    if (!database) return;
    const write = (rows: readonly TableRows[]) =>
      this.inTurn(() => writeLiveUpdates(database, rows, receiptTime));
    void write(updates.filter((rows) => !isOfLists(rows)));
    void this.missed.then(() => write(updates.filter(isOfLists)));
  }
}
