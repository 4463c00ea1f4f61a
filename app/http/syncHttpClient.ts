import { appIdentity, deviceCredentials, type Endpoint, request } from "./endpoint";
import type { HttpOptions } from "./httpClient";

/** Rows of one table as they travel: the columns once, then one list of values for each row. */
export interface TableRows {
  readonly table: string;
  readonly keys: readonly string[];
  readonly rows: readonly (readonly unknown[])[];
}

/** Changed rows of one table on their way up; rows that the server doesn't know yet go as inserted. */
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
  /** Whose answer it was. */
  readonly personId?: string;
}

/** A refusal comes with HTTP status 200 and `error`. Every field can be missing: check before use. */
export interface SyncAnswer {
  readonly statusCode?: number | string;
  readonly error?: unknown;
}

export interface SyncUpAnswer extends SyncAnswer {
  /** With HTTP status 207: the rows that the server did not take. */
  readonly data?: readonly RefusedRecord[];
  readonly logId?: string;
}

export interface SyncDownAnswer extends SyncAnswer {
  readonly data?: readonly TableRows[];
  /** Unix seconds: the `lastSync` of the next request. */
  readonly proposedServerTimeStamp?: number;
}

export interface InitialSyncAnswer extends SyncDownAnswer {
  readonly hasMore?: boolean;
}

export interface InitialSyncSummary extends SyncAnswer {
  /** Rows to come, by table. */
  readonly tables?: Readonly<Record<string, number>>;
}

const post = (path: string, declaration: Partial<Endpoint> = {}): Endpoint => ({
  method: "post",
  endpoint: `{domain}/api/${path}`,
  baseBody: appIdentity,
  injectBody: deviceCredentials,
  answerFields: ["statusCode", "error", "data", "tables"],
  ...declaration,
});

const syncUp = post("syncUp");
const syncDown = post("syncDown");
const initialSyncDownSummary = post("initialSyncDownSummary");
const syncDownInitial = post("syncDownInitial");
const syncConfirm = post("syncConfirm", { injectBody: ["deviceId", "deviceKey"], answer: "any" });

/** Times are unix seconds. */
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
