import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../core/store/createReducer";
import type { State } from "../core/store/state";

// What the application knows about the device. It stays in the store when the location changes.

/** Bytes. */
export interface StorageInfo {
  readonly available: number;
  readonly total: number;
}

export interface MemorySample {
  /** The most that the application may use, in bytes, unlike the two below. */
  readonly max: number | null;
  /** Megabytes. */
  readonly used: number;
  readonly total: number;
  readonly available: number;
  /** Unix seconds. */
  readonly timestamp: number;
}

interface MemoryUsage extends Partial<MemorySample> {
  /** All samples of this run, latest last. */
  readonly history: readonly MemorySample[];
}

/** Null until it was looked for. */
interface HardwareCapabilities {
  readonly frontCamera: boolean | null;
  readonly rearCamera: boolean | null;
}

interface GeolocationInfo {
  readonly latitude: number;
  readonly longitude: number;
  readonly accuracy: number | null;
}

export const updateStorageInfo = createAction<StorageInfo>("UPDATE_STORAGE_INFO");
export const updateHardwareCapabilities = createAction<HardwareCapabilities>("UPDATE_HARDWARE_CAPABILITIES");
export const updateGeolocationInfo = createAction<GeolocationInfo | null>("UPDATE_GEOLOCATION_INFO");
export const updateMemoryUsage = createAction<MemorySample>("UPDATE_MEMORY_USAGE");
export const requestRefreshMemoryUsage = createAction("REQUEST_REFRESH_MEMORY_USAGE");

interface SystemState {
  /** Empty until it was measured. */
  readonly storage: Partial<StorageInfo>;
  readonly hardwareCapabilities: HardwareCapabilities;
  readonly memoryUsage: MemoryUsage;
  /** The last position that was reported, unless people have withdrawn the permission since. */
  readonly geolocation: GeolocationInfo | null;
}

const initialState: SystemState = {
  storage: {},
  hardwareCapabilities: { frontCamera: null, rearCamera: null },
  memoryUsage: { history: [] },
  geolocation: null,
};

export const systemReducer = createReducer(initialState, (builder) =>
  builder
    .addCase(updateStorageInfo, (state, { payload }) => ({
      ...state,
      storage: { ...state.storage, ...payload },
    }))
    .addCase(updateHardwareCapabilities, (state, { payload }) => ({
      ...state,
      hardwareCapabilities: { ...state.hardwareCapabilities, ...payload },
    }))
    .addCase(updateGeolocationInfo, (state, { payload }) => ({ ...state, geolocation: payload }))
    .addCase(updateMemoryUsage, (state, { payload }) => ({
      ...state,
      memoryUsage: { ...payload, history: [...state.memoryUsage.history, payload] },
    })),
);

declare module "../core/store/state" {
  interface State {
    readonly system: SystemState;
  }
}

export const selectStorageInfo = (state: State): Partial<StorageInfo> => state.system.storage;

/** Null until it was measured. */
export const selectSystemMemoryUsage = (state: State): (MemorySample & MemoryUsage) | null =>
  state.system.memoryUsage.total ? (state.system.memoryUsage as MemorySample & MemoryUsage) : null;

export const selectSystemMemoryUsageHistory = (state: State): readonly MemorySample[] =>
  state.system.memoryUsage.history;

export const selectSystemGeolocationInfo = (state: State): GeolocationInfo | null => state.system.geolocation;
