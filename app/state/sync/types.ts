import type { NetworkStatus } from "../../core/constants";

export const REACHABLE = "reachable";
export const UNREACHABLE = "unreachable";

/** What synchronisation is doing, and how it went. */
export interface SyncInfo {
  /** Rows that the running sync up is sending. */
  readonly recordUpload: number;
  readonly syncUpError: unknown;
  readonly syncDownError: unknown;
  readonly syncingUp: boolean;
  readonly syncUpBatchSize: number;
  readonly syncingDown: boolean;
  readonly syncingManually: boolean;
  readonly initialSyncTotal: number;
  readonly initialSyncCompleted: number;
  /** Local changes that the server doesn't have yet. */
  readonly dirtyEventCount: number;
  readonly lastSynced: number;
  readonly lastSyncedUpTables: readonly string[];
  readonly lastSyncedDownTables: readonly string[];
  readonly fileDownloadQueueEmptied: number;
  readonly connectivityStatus: NetworkStatus;
  readonly serverStatus: typeof REACHABLE | typeof UNREACHABLE;
  readonly pendingDataPrune: readonly string[];
  readonly liveSyncConnected: boolean;
  /** The overlay that waits for a sync down, and the route to open after it. */
  readonly syncDownScreenState: { readonly visible: boolean; readonly routeToNavigate: string };
}
