import { createAction } from "@reduxjs/toolkit";
import type { SyncInfo } from "./types";

// Asking for a sync, and waiting for one to end.

export const SYNC_UP = "SYNC_UP";
export const syncUp = createAction(SYNC_UP);

export const SYNC_DOWN = "SYNC_DOWN";
export const syncDown = createAction(SYNC_DOWN);

interface ManualSync {
  readonly shouldSyncUp: boolean;
  readonly shouldSyncDown: boolean;
  readonly forceError: boolean;
}

export const SYNC_MANUAL = "SYNC_MANUAL";
export const syncManual = createAction(
  SYNC_MANUAL,
  (wanted: Partial<ManualSync> = {}): { payload: ManualSync } => ({
    payload: { shouldSyncUp: true, shouldSyncDown: true, forceError: false, ...wanted },
  }),
);

export const SYNC_UP_DONE = "SYNC_UP_DONE";
export const syncUpDone = createAction(SYNC_UP_DONE);

export const SYNC_DOWN_DONE = "SYNC_DOWN_DONE";
export const syncDownDone = createAction(SYNC_DOWN_DONE, (fields: Partial<SyncInfo> = {}) => ({
  payload: fields,
}));

export const SYNC_INITIAL_START = "SYNC_INITIAL_START";
export const initialSyncStart = createAction(
  SYNC_INITIAL_START,
  (tables: readonly string[], migrations: readonly string[]) => ({ payload: { tables, migrations } }),
);

/** The location's data is on the device. Many tasks wait for it before they touch the database. */
export const SYNC_INITIAL_DONE = "SYNC_INITIAL_DONE";
export const initialSyncDone = createAction(SYNC_INITIAL_DONE);

// Reporting how it goes.

export const UPDATE_SYNC_ITEM = "UPDATE_SYNC_ITEM";
export const updateSyncItem = createAction(
  UPDATE_SYNC_ITEM,
  <Key extends keyof SyncInfo>(key: Key, value: SyncInfo[Key]) => ({ payload: { key, value } }),
);

export const UPDATE_SYNC_ITEMS = "UPDATE_SYNC_ITEMS";
export const updateSyncItems = createAction<Partial<SyncInfo>>(UPDATE_SYNC_ITEMS);

export const UPDATE_SERVER_STATUS = "UPDATE_SERVER_STATUS";
export const updateServerStatus = createAction(UPDATE_SERVER_STATUS, (status: SyncInfo["serverStatus"]) => ({
  payload: { status },
}));

export const UPDATE_SYNC_UP_SIZE = "UPDATE_SYNC_UP_SIZE";
export const updateSyncUpSize = createAction<number>(UPDATE_SYNC_UP_SIZE);

export const SYNC_UP_ERROR = "SYNC_UP_ERROR";
export const syncUpError = createAction(SYNC_UP_ERROR, (error?: unknown) => ({ payload: { error } }));

export const SYNC_DOWN_ERROR = "SYNC_DOWN_ERROR";
export const syncDownError = createAction(SYNC_DOWN_ERROR, (error?: unknown) => ({ payload: { error } }));

export const UPDATE_DIRTY_EVENT_COUNT = "UPDATE_DIRTY_EVENT_COUNT";
export const updateDirtyEventCount = createAction(UPDATE_DIRTY_EVENT_COUNT, (count: number) => ({
  payload: { count },
}));

export const INCREMENT_INITIAL_SYNC_COMPLETED = "INCREMENT_INITIAL_SYNC_COMPLETED";
export const incrementInitialSyncCompleted = createAction(
  INCREMENT_INITIAL_SYNC_COMPLETED,
  (count: number) => ({ payload: { count } }),
);

export const RESET_INITIAL_SYNC_COMPLETED = "RESET_INITIAL_SYNC_COMPLETED";
export const resetInitialSyncCompleted = createAction(RESET_INITIAL_SYNC_COMPLETED);

/** Tables whose finished data waits to be pruned. The stored type has no "EN". */
export const ENQUEUE_DATA_PRUNE = "QUEUE_DATA_PRUNE";
export const enqueueDataPrune = createAction(ENQUEUE_DATA_PRUNE, (tables: readonly string[] = []) => ({
  payload: tables,
}));

export const DEQUEUE_DATA_PRUNE = "DEQUEUE_DATA_PRUNE";
export const dequeueDataPrune = createAction(DEQUEUE_DATA_PRUNE, (tables: readonly string[] = []) => ({
  payload: tables,
}));

export const SET_SYNC_DOWN_SCREEN_STATE = "SET_SYNC_DOWN_SCREEN_STATE";
export const setSyncDownScreenState = createAction(
  SET_SYNC_DOWN_SCREEN_STATE,
  (visible: boolean, routeToNavigate = "") => ({ payload: { visible, routeToNavigate } }),
);
