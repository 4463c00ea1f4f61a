/*
 * Defines the messages by which the app asks for a sync and a sync reports back. The creators only
 * shape payloads; the reducer for the sync state merges or stores those that report progress. The
 * requests carry no progress themselves and leave that state as it is.
 */
import { createAction } from "@reduxjs/toolkit";
import type { SyncInfo } from "./types";

// Asking for a sync, and waiting for one to end.

export const syncUp = createAction("SYNC_UP");

export const syncDown = createAction("SYNC_DOWN");

interface ManualSync {
  readonly shouldSyncUp: boolean;
  readonly shouldSyncDown: boolean;
  readonly forceError: boolean;
}

/**
 * The caller's fields are spread last and win over the defaults: `{ shouldSyncUp: false }` gives a
 * sync down only, without a forced error.
 */
export const syncManual = createAction(
  "SYNC_MANUAL",
  (wanted: Partial<ManualSync> = {}): { payload: ManualSync } => ({
    payload: { shouldSyncUp: true, shouldSyncDown: true, forceError: false, ...wanted },
  }),
);

export const syncUpDone = createAction("SYNC_UP_DONE");

/**
 * The fields are merged into the sync state, so a finished sync can record its results in the same
 * step.
 */
export const syncDownDone = createAction("SYNC_DOWN_DONE", (fields: Partial<SyncInfo> = {}) => ({
  payload: fields,
}));

export const initialSyncStart = createAction(
  "SYNC_INITIAL_START",
  (tables: readonly string[], migrations: readonly string[]) => ({ payload: { tables, migrations } }),
);

/** The location's data is on the device. Many tasks wait for it before they touch the database. */
export const initialSyncDone = createAction("SYNC_INITIAL_DONE");

// Reporting how it goes.

export const updateSyncItem = createAction(
  "UPDATE_SYNC_ITEM",
  <Key extends keyof SyncInfo>(key: Key, value: SyncInfo[Key]) => ({ payload: { key, value } }),
);

export const updateSyncItems = createAction<Partial<SyncInfo>>("UPDATE_SYNC_ITEMS");

export const updateServerStatus = createAction(
  "UPDATE_SERVER_STATUS",
  (status: SyncInfo["serverStatus"]) => ({
    payload: { status },
  }),
);

export const updateSyncUpSize = createAction<number>("UPDATE_SYNC_UP_SIZE");

/**
 * Without an argument the reducer stores null, which clears the earlier error.
 */
export const syncUpError = createAction("SYNC_UP_ERROR", (error?: unknown) => ({ payload: { error } }));

export const syncDownError = createAction("SYNC_DOWN_ERROR", (error?: unknown) => ({ payload: { error } }));

export const updateDirtyEventCount = createAction("UPDATE_DIRTY_EVENT_COUNT", (count: number) => ({
  payload: { count },
}));

/**
 * The count is added to the completed total, so pass the increase and not the new total.
 */
export const incrementInitialSyncCompleted = createAction(
  "INCREMENT_INITIAL_SYNC_COMPLETED",
  (count: number) => ({ payload: { count } }),
);

export const resetInitialSyncCompleted = createAction("RESET_INITIAL_SYNC_COMPLETED");

/** Tables whose finished data waits to be pruned. The stored type has no "EN". */
export const enqueueDataPrune = createAction("QUEUE_DATA_PRUNE", (tables: readonly string[] = []) => ({
  payload: tables,
}));

/**
 * Takes the named tables off the list and leaves the others waiting.
 */
export const dequeueDataPrune = createAction("DEQUEUE_DATA_PRUNE", (tables: readonly string[] = []) => ({
  payload: tables,
}));

export const setSyncDownScreenState = createAction(
  "SET_SYNC_DOWN_SCREEN_STATE",
  (visible: boolean, routeToNavigate = "") => ({ payload: { visible, routeToNavigate } }),
);
