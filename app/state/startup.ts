/*
 * Keeps the progress of the start in one slice of the store: the current step, the last error, a
 * loading flag and the step at which a start failed. Screens and tasks dispatch the actions, the
 * reducer logs and stores what they carry, and the selectors read it back. A failure is remembered
 * by comparing the new step with the one still in the state, so the step before it has to be set
 * first.
 */
import { createAction } from "@reduxjs/toolkit";
import { logGeneral } from "../core/logging";
import { createReducer } from "../core/store/createReducer";
import type { State } from "../core/store/state";
import { nowInSeconds } from "../core/time";

// How far the start has come. The shell runs it, and the set-up screens move it on.

export const START_UP_STEP = {
  INTRODUCTION: "INTRODUCTION",
  CHOOSE_PERSONAL_OR_SHARED: "CHOOSE_PERSONAL_OR_SHARED",
  CHOOSE_OR_ADD_LOCATION: "CHOOSE_OR_ADD_LOCATION",
  CHOOSE_LOCATION_AUTH_CODE: "CHOOSE_LOCATION_AUTH_CODE",
  CONNECT_TO_LOCATION: "CONNECT_TO_LOCATION",
  REQUIRE_CREDENTIALS: "REQUIRE_CREDENTIALS",
  REQUIRE_EMAIL_PASSWORD: "REQUIRE_EMAIL_PASSWORD",
  REQUIRE_QR_CODE: "REQUIRE_QR_CODE",
  QR_CODE_INVALID: "QR_CODE_INVALID",
  REQUIRE_MANUAL_LOCATION_CODE: "REQUIRE_MANUAL_LOCATION_CODE",
  DEVICE_AUTH_COMPLETE: "DEVICE_AUTH_COMPLETE",
  INITIAL_DOWNLOAD: "INITIAL_DOWNLOAD",
  INITIAL_SYNC: "INITIAL_SYNC",
  STARTUP_COMPLETE: "STARTUP_COMPLETE",
  STARTUP_FAILED: "STARTUP_FAILED",
} as const;
/**
 * Built from the keys, yet used for the values too, which works only while each key equals its
 * value.
 */
export type StartupStep = keyof typeof START_UP_STEP;

/** Begins the start, also again. */
export const startup = createAction("STARTUP");

export const setStartupStep = createAction("SET_STARTUP_STEP", (step: StartupStep | null) => ({
  payload: { step },
}));

export const setStartupLoading = createAction("SET_STARTUP_LOADING", (loading: boolean) => ({
  payload: { loading },
}));

export const setStartupError = createAction("SET_STARTUP_ERROR", (error: unknown) => ({
  payload: { error },
}));

/** The device leaves its location: all slices about it return to their first state. */
export const reset = createAction("RESET", (persistStep?: boolean) => ({
  payload: { persistStep: persistStep ?? false },
}));

interface StartupState {
  readonly error: unknown;
  /** A set-up screen waits for the server. */
  readonly loading: boolean;
  /**
   * Null before the first step is set, and again after a reset that doesn't keep the step.
   */
  readonly step: StartupStep | null;
  /** How far start-up had come when it failed. */
  readonly failedStep: StartupStep | null;
  readonly startupTimestamp: number | null;
}

const initialState: StartupState = {
  error: null,
  loading: false,
  step: null,
  failedStep: null,
  startupTimestamp: null,
};

/**
 * STARTUP stamps the time and nothing else, so step and error from an earlier run stay until their
 * own actions replace them.
 */
export const startupReducer = createReducer(initialState, (builder) =>
  builder
    .addCase(startup, (state) => ({ ...state, startupTimestamp: nowInSeconds() }))
    .addCase(setStartupStep, (state, { payload: { step } }) => {
      logGeneral(setStartupStep.type, { mark: step ?? "undefined" });
      // Here `state.step` is still the previous step: going from INITIAL_SYNC to STARTUP_FAILED
      // stores INITIAL_SYNC as `failedStep`. A move to another step clears it.
      return { ...state, step, failedStep: step === START_UP_STEP.STARTUP_FAILED ? state.step : null };
    })
    .addCase(setStartupLoading, (state, { payload: { loading } }) => {
      logGeneral(setStartupLoading.type, { mark: loading });
      return { ...state, loading };
    })
    .addCase(setStartupError, (state, { payload: { error } }) => {
      logGeneral(setStartupError.type, { mark: error });
      return { ...state, error };
    })
    .addCase(reset, (state, { payload: { persistStep } }) =>
      persistStep ? { ...initialState, step: state.step } : initialState,
    ),
);

/**
 * Adds the slice to the shared State type only. The selectors below rely on the reducer being
 * mounted under this same key.
 */
declare module "../core/store/state" {
  interface State {
    readonly startup: StartupState;
  }
}

export const selectStartupStep = (state: State): StartupStep | null => state.startup.step;
/** Whether the device is connected, but the download of its location has failed. */
export const selectHasDownloadFailed = (state: State): boolean =>
  state.startup.failedStep === START_UP_STEP.INITIAL_SYNC;
export const selectStartupError = (state: State): unknown => state.startup.error;
export const selectStartupLoading = (state: State): boolean => state.startup.loading;
