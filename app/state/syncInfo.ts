/*
 * Brings together the actions, state, reducer and selectors of synchronisation, and a saga that
 * holds back tasks until the location's data is there. Requests such as SYNC_UP and SYNC_MANUAL
 * have no case in the reducer; they are signals for listeners. Progress actions do change the
 * slice, and the selectors read from it. SYNC_INITIAL_DONE does both jobs: it sets `isDataReady`
 * and wakes the waiting sagas. A reset clears that flag, so tasks that begin to wait afterwards
 * are held until the next such action.
 */
import { createAction } from "@reduxjs/toolkit";
import { type SagaGenerator, select, take } from "typed-redux-saga";
import { NETWORK_STATUS, type NetworkStatus } from "../core/constants";
import type { FieldOf } from "../core/records/fieldOf";
import { createReducer } from "../core/store/createReducer";
import type { State } from "../core/store/state";
import { nowInSeconds } from "../core/time";
import { reset } from "./startup";

export const REACHABLE = "reachable";
export const UNREACHABLE = "unreachable";

/** What synchronisation does at the moment, and how it last went. */
export interface SyncInfo {
  /** The location's data is on the device. */
  readonly isDataReady: boolean;
  /** How many rows the running upload sends. */
  readonly recordUpload: number;
  /**
   * Null when there is no error. The same holds for `syncDownError`.
   */
  readonly syncUpError: unknown;
  readonly syncDownError: unknown;
  readonly syncingUp: boolean;
  readonly syncUpBatchSize: number;
  readonly syncingDown: boolean;
  readonly syncingManually: boolean;
  readonly initialSyncTotal: number;
  readonly initialSyncCompleted: number;
  /** How many local changes the server doesn't have. */
  readonly dirtyEventCount: number;
  /**
   * Seconds, as is `fileDownloadQueueEmptied`. Both begin at the time this module loaded, so
   * neither is ever null.
   */
  readonly lastSynced: number;
  readonly lastSyncedUpTables: readonly string[];
  readonly lastSyncedDownTables: readonly string[];
  readonly fileDownloadQueueEmptied: number;
  readonly connectivityStatus: NetworkStatus;
  readonly serverStatus: typeof REACHABLE | typeof UNREACHABLE;
  /**
   * Table names without duplicates, in the order they were first queued.
   */
  readonly pendingDataPrune: readonly string[];
  readonly liveSyncConnected: boolean;
  /** The screen that waits for a sync after a start, and the route that it then opens. */
  readonly syncDownScreenState: { readonly visible: boolean; readonly routeToNavigate: string };
}

// Actions that ask for a sync, or tell that one has ended.

export const syncUp = createAction("SYNC_UP");

export const syncDown = createAction("SYNC_DOWN");

interface ManualSync {
  readonly shouldSyncUp: boolean;
  readonly shouldSyncDown: boolean;
  readonly forceError: boolean;
}

/**
 * Defaults come first and the caller's fields override them: no argument asks for both directions,
 * `{ shouldSyncDown: false }` for an upload only.
 */
export const syncManual = createAction(
  "SYNC_MANUAL",
  (wanted: Partial<ManualSync> = {}): { payload: ManualSync } => ({
    payload: { shouldSyncUp: true, shouldSyncDown: true, forceError: false, ...wanted },
  }),
);

export const syncUpDone = createAction("SYNC_UP_DONE");

/**
 * May carry any fields of the slice, which the reducer merges in. Called without them, it changes
 * no values.
 */
export const syncDownDone = createAction("SYNC_DOWN_DONE", (fields: Partial<SyncInfo> = {}) => ({
  payload: fields,
}));

/** The location's data is on the device. */
export const initialSyncDone = createAction("SYNC_INITIAL_DONE");

// Actions by which a sync reports its progress.

export const updateSyncItem = createAction("UPDATE_SYNC_ITEM", (...[key, value]: FieldOf<SyncInfo>) => ({
  payload: { key, value },
}));

/**
 * Changes several fields in one dispatch, so subscribers don't see a half-updated combination.
 */
export const updateSyncItems = createAction<Partial<SyncInfo>>("UPDATE_SYNC_ITEMS");

export const updateServerStatus = createAction(
  "UPDATE_SERVER_STATUS",
  (status: SyncInfo["serverStatus"]) => ({ payload: { status } }),
);

export const updateSyncUpSize = createAction<number>("UPDATE_SYNC_UP_SIZE");

/**
 * Dispatched without an error it resets the field to null, since the reducer turns undefined into
 * null.
 */
export const syncUpError = createAction("SYNC_UP_ERROR", (error?: unknown) => ({ payload: { error } }));

export const syncDownError = createAction("SYNC_DOWN_ERROR", (error?: unknown) => ({ payload: { error } }));

export const updateDirtyEventCount = createAction("UPDATE_DIRTY_EVENT_COUNT", (count: number) => ({
  payload: { count },
}));

/**
 * Carries an increase: with 3 completed, a count of 2 makes 5. A new run has to reset the counter
 * first, or it continues from the old total.
 */
export const incrementInitialSyncCompleted = createAction(
  "INCREMENT_INITIAL_SYNC_COMPLETED",
  (count: number) => ({ payload: { count } }),
);

export const resetInitialSyncCompleted = createAction("RESET_INITIAL_SYNC_COMPLETED");

/** Names tables from which completed data can be deleted. */
export const enqueueDataPrune = createAction("QUEUE_DATA_PRUNE", (tables: readonly string[] = []) => ({
  payload: tables,
}));

/**
 * Names that aren't queued are ignored, and tables queued in the meantime stay.
 */
export const dequeueDataPrune = createAction("DEQUEUE_DATA_PRUNE", (tables: readonly string[] = []) => ({
  payload: tables,
}));

export const setSyncDownScreenState = createAction(
  "SET_SYNC_DOWN_SCREEN_STATE",
  (visible: boolean, routeToNavigate = "") => ({ payload: { visible, routeToNavigate } }),
);

/**
 * Evaluated once per load of the module, and reused by every reset through `initialState`.
 */
const processStart = nowInSeconds();

/**
 * Assumes Wi-Fi and a reachable server until reports arrive, so `selectIsCutOff` is false at
 * first. Data counts as not ready until the initial sync says so.
 */
const initialState: SyncInfo = {
  isDataReady: false,
  recordUpload: 0,
  syncUpError: null,
  syncDownError: null,
  syncingUp: false,
  syncUpBatchSize: 200,
  syncingDown: false,
  syncingManually: false,
  initialSyncTotal: 0,
  initialSyncCompleted: 0,
  dirtyEventCount: 0,
  lastSynced: processStart,
  lastSyncedUpTables: [],
  lastSyncedDownTables: [],
  fileDownloadQueueEmptied: processStart,
  connectivityStatus: NETWORK_STATUS.WIFI,
  serverStatus: REACHABLE,
  pendingDataPrune: [],
  liveSyncConnected: false,
  syncDownScreenState: { visible: false, routeToNavigate: "" },
};

/**
 * Each case returns a new object, and the merges go one level deep: a partial
 * `syncDownScreenState` would lose its other field. The Set drops tables that are already queued,
 * keeping their first position. Reset keeps only the connectivity, because leaving a location
 * doesn't change the device's network; a remembered `serverStatus` does go back to reachable.
 */
export const syncInfoReducer = createReducer<SyncInfo>(initialState, (builder) =>
  builder
    .addCase(updateSyncItem, (state, { payload }) => ({ ...state, [payload.key]: payload.value }))
    .addCase(updateSyncItems, (state, { payload }) => ({ ...state, ...payload }))
    .addCase(syncDownDone, (state, { payload }) => ({ ...state, ...payload }))
    .addCase(initialSyncDone, (state) => ({ ...state, isDataReady: true }))
    .addCase(incrementInitialSyncCompleted, (state, { payload }) => ({
      ...state,
      initialSyncCompleted: state.initialSyncCompleted + payload.count,
    }))
    .addCase(resetInitialSyncCompleted, (state) => ({ ...state, initialSyncCompleted: 0 }))
    .addCase(updateServerStatus, (state, { payload }) => ({ ...state, serverStatus: payload.status }))
    .addCase(updateSyncUpSize, (state, { payload }) => ({ ...state, syncUpBatchSize: payload }))
    .addCase(syncUpError, (state, { payload }) => ({ ...state, syncUpError: payload.error ?? null }))
    .addCase(syncDownError, (state, { payload }) => ({ ...state, syncDownError: payload.error ?? null }))
    .addCase(updateDirtyEventCount, (state, { payload }) => ({ ...state, dirtyEventCount: payload.count }))
    .addCase(enqueueDataPrune, (state, { payload }) => ({
      ...state,
      pendingDataPrune: [...new Set([...state.pendingDataPrune, ...payload])],
    }))
    .addCase(dequeueDataPrune, (state, { payload }) => ({
      ...state,
      pendingDataPrune: state.pendingDataPrune.filter((table) => !payload.includes(table)),
    }))
    .addCase(setSyncDownScreenState, (state, { payload }) => ({ ...state, syncDownScreenState: payload }))
    .addCase(reset, (state) => ({ ...initialState, connectivityStatus: state.connectivityStatus })),
);

/**
 * Extends the State type for the compiler only; the reducer still has to be mounted as `syncInfo`.
 */
declare module "../core/store/state" {
  interface State {
    readonly syncInfo: SyncInfo;
  }
}

export const syncInfoSelector = (state: State): SyncInfo => state.syncInfo;

/** Waits until the location's data are on the device, for tasks that use the database. */
export function* waitForInitialSync(): SagaGenerator<void> {
  // Checks the state before waiting, since the action may have passed already and a bare take
  // would then hang. Redux-saga hands an action to sagas after the reducers have run, so the
  // repeated check sees the new flag. Setting `isDataReady` by another action doesn't wake a task
  // that is already waiting.
  while (!(yield* select(syncInfoSelector)).isDataReady) yield* take(initialSyncDone);
}

export const selectConnectivityStatus = (state: State): NetworkStatus => state.syncInfo.connectivityStatus;
/**
 * Tells about the network only; `selectIsCutOff` also takes the server into account.
 */
export const selectIsDeviceOnline = (state: State): boolean =>
  state.syncInfo.connectivityStatus === NETWORK_STATUS.WIFI ||
  state.syncInfo.connectivityStatus === NETWORK_STATUS.CELLULAR;
/** The server gives no answer, also where the network is good: the Wi-Fi is up, and the internet is down. */
export const selectIsCutOff = (state: State): boolean =>
  !selectIsDeviceOnline(state) || state.syncInfo.serverStatus === UNREACHABLE;
export const selectServerStatus = (state: State): SyncInfo["serverStatus"] => state.syncInfo.serverStatus;
export const selectDirtyEventCount = (state: State): number => state.syncInfo.dirtyEventCount;
export const selectLastSynced = (state: State): number => state.syncInfo.lastSynced;
export const selectSyncUpBatchSize = (state: State): number => state.syncInfo.syncUpBatchSize;
/**
 * Returns the stored array itself, so its reference stays the same until the list is updated or
 * reset.
 */
export const selectDataToPrune = (state: State): readonly string[] => state.syncInfo.pendingDataPrune;
