/*
 * Holds the sync state in the store and offers selectors for reading it. Progress actions reach
 * the reducer, which either replaces single fields, merges several at once, or updates the counter
 * and the prune list from their earlier values. A reset brings everything back to the first state
 * except the connectivity, which describes the device's network and not its location.
 */
import { NETWORK_STATUS, type NetworkStatus } from "../../core/constants";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";
import { nowInSeconds } from "../../core/time";
import { reset } from "../startup";
import {
  dequeueDataPrune,
  enqueueDataPrune,
  incrementInitialSyncCompleted,
  resetInitialSyncCompleted,
  setSyncDownScreenState,
  syncDownDone,
  syncDownError,
  syncUpError,
  updateDirtyEventCount,
  updateServerStatus,
  updateSyncItem,
  updateSyncItems,
  updateSyncUpSize,
} from "./actions";
import { REACHABLE, type SyncInfo } from "./types";

export { REACHABLE, type SyncInfo, UNREACHABLE } from "./types";

/**
 * Read once when the module loads. After a reset `lastSynced` therefore returns to this moment,
 * not to the time of the reset.
 */
const processStart = nowInSeconds();

/**
 * Starts out as online and reachable, so the selectors report a connection until something reports
 * otherwise.
 */
const initialState: SyncInfo = {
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
 * Merges are shallow: arrays and `syncDownScreenState` are replaced whole, so a caller has to pass
 * them complete. The prune list works as an ordered set: with A waiting, queueing A and B leaves
 * A, B, and dequeuing A then leaves B.
 */
export const syncInfoReducer = createReducer<SyncInfo>(initialState, (builder) =>
  builder
    .addCase(updateSyncItem, (state, { payload }) => ({ ...state, [payload.key]: payload.value }))
    .addCase(updateSyncItems, (state, { payload }) => ({ ...state, ...payload }))
    .addCase(syncDownDone, (state, { payload }) => ({ ...state, ...payload }))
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
 * Declaration merging gives State this key for the type checker. It mounts no reducer; the
 * selectors need that done under the same name.
 */
declare module "../../core/store/state" {
  interface State {
    readonly syncInfo: SyncInfo;
  }
}

export const syncInfoSelector = (state: State): SyncInfo => state.syncInfo;
/**
 * The same function under a second name: it hands out the state object itself, without a
 * conversion or copy.
 */
export const selectSyncInfoAsJS = syncInfoSelector;
export const selectConnectivityStatus = (state: State): NetworkStatus => state.syncInfo.connectivityStatus;
/**
 * Looks at the device's network alone. The server may be unreachable while this is true.
 */
export const selectIsDeviceOnline = (state: State): boolean =>
  state.syncInfo.connectivityStatus === NETWORK_STATUS.WIFI ||
  state.syncInfo.connectivityStatus === NETWORK_STATUS.CELLULAR;
export const selectServerStatus = (state: State): SyncInfo["serverStatus"] => state.syncInfo.serverStatus;
export const selectDirtyEventCount = (state: State): number => state.syncInfo.dirtyEventCount;
export const selectLastSynced = (state: State): number => state.syncInfo.lastSynced;
export const selectLastSyncedUpTables = (state: State): readonly string[] =>
  state.syncInfo.lastSyncedUpTables;
export const selectLastSyncedDownTables = (state: State): readonly string[] =>
  state.syncInfo.lastSyncedDownTables;
export const selectSyncUpBatchSize = (state: State): number => state.syncInfo.syncUpBatchSize;
export const selectDataToPrune = (state: State): readonly string[] => state.syncInfo.pendingDataPrune;
