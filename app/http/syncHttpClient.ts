import { appIdentity, deviceCredentials, type Endpoint, request } from "./endpoint";
import type { HttpOptions } from "./httpClient";

/**
 * Rows of one table in the form in which they are sent: the names of the columns, and a list of values for each row.
 */
export interface TableRows {
  readonly table: string;
  readonly keys: readonly string[];
  readonly rows: readonly (readonly unknown[])[];
}

/** Changed rows of one table to upload. Those that the server doesn't know are in `insertedRecords`. */
export interface ChangedRecords {
  readonly table: string;
  readonly keys: readonly string[];
  readonly insertedRecords?: readonly (readonly unknown[])[];
  readonly updatedRecords?: readonly (readonly unknown[])[];
}

export interface RefusedRecord {
  readonly table: string;
  readonly itemId: string;
  readonly reason?: string;
  /** Id of the person who gave the answer. */
  readonly personId?: string;
}

/** After an error the status is 200, too, and `error` is set. Every field can be missing. */
export interface SyncAnswer {
  readonly statusCode?: number | string;
  readonly error?: unknown;
}

export interface SyncUpAnswer extends SyncAnswer {
  /** Names the version of the rows that the server has then, in unix seconds. It can be ahead of the time. */
  readonly syncedTime?: number;
  /** The refused rows, when the status is 207. */
  readonly data?: readonly RefusedRecord[];
  readonly logId?: string;
}

export interface SyncDownAnswer extends SyncAnswer {
  readonly data?: readonly TableRows[];
  /** Unix seconds, to be sent as `lastSync` of the next request. */
  readonly proposedServerTimeStamp?: number;
}

export interface InitialSyncAnswer extends SyncDownAnswer {
  readonly hasMore?: boolean;
}

export interface InitialSyncSummary extends SyncAnswer {
  /** How many rows will come, by table. */
  readonly tables?: Readonly<Record<string, number>>;
}

const post = (path: string, declaration: Partial<Endpoint> = {}): Endpoint => ({
  method: "post",
  endpoint: `{domain}/api/${path}`,
  baseBody: appIdentity,
  injectBody: deviceCredentials,
  answerFields: ["statusCode", "error", "data", "tables", "proposedServerTimeStamp"],
  ...declaration,
});

// What an answer proves is found out where the rows are sent.
const syncUp = post("syncUp", { answerFields: undefined });
const syncDown = post("syncDown");
const initialSyncDownSummary = post("initialSyncDownSummary");
const syncDownInitial = post("syncDownInitial");
const syncConfirm = post("syncConfirm", { injectBody: ["deviceId", "deviceKey"], answer: "any" });

/** All times are unix seconds. */
export const SyncHttpClient = {
  syncUp: (
    lastSync: number,
    tables: readonly string[],
    changedRecords: readonly ChangedRecords[],
    options?: HttpOptions,
  ) => request<SyncUpAnswer>(syncUp, { lastSync, tables, changedRecords }, options),

  syncDown: (lastSync: number, tables: readonly string[], options?: HttpOptions) =>
    request<SyncDownAnswer>(syncDown, { lastSync, tables }, options),

  initialSyncDownSummary: (timestamp: number, tables: readonly string[], options?: HttpOptions) =>
    request<InitialSyncSummary>(initialSyncDownSummary, { timestamp, tables }, options),

  syncDownInitial: (
    timestamp: number,
    tables: readonly string[],
    pageNumber: number,
    pageSize: number,
    daysToSyncBack: number | null,
    options?: HttpOptions,
  ) =>
    request<InitialSyncAnswer>(
      syncDownInitial,
      { timestamp, tables, pageNumber, pageSize, daysToSyncBack },
      options,
    ),

  confirmSync: (syncTime: number, options?: HttpOptions) => request(syncConfirm, { syncTime }, options),
};
