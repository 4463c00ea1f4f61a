import { createAction } from "@reduxjs/toolkit";
import { DEFAULT_PIN_LENGTH } from "../../core/constants";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";

/** The company's rules for time clock and schedule, as in its row of `CompanyGlobalSettings`. */
export interface Settings {
  readonly allowManualPunches: number | null;
  readonly blockEarlyPunches: number | null;
  readonly allowUnpaidBreaks: number | null;
  readonly defaultBreakLength: number | null;
  readonly dayEndHour: number | null;
  readonly dayStartHour: number | null;
  /** Minutes. */
  readonly employeeTimeout: number | null;
  readonly flagOutsideWindow: number | null;
  readonly maxShiftSeconds: number | null;
  readonly payPeriod: string | null;
  readonly payPeriodData: string | null;
  readonly pinLength: number | null;
  readonly punchWindow: number | null;
  readonly timezone: string | null;
  readonly weekStartsOn: number | null;
  readonly sharedScheduleView: number | null;
}

export const setSettings = createAction("SET_SETTINGS", (data: Partial<Settings>) => ({ payload: { data } }));

/** Has the settings read again. */
export const loadSettings = createAction("LOAD_SETTINGS");

const initialState: Settings = {
  allowManualPunches: null,
  blockEarlyPunches: null,
  allowUnpaidBreaks: null,
  defaultBreakLength: null,
  dayEndHour: null,
  dayStartHour: null,
  employeeTimeout: null,
  flagOutsideWindow: null,
  maxShiftSeconds: null,
  payPeriod: null,
  payPeriodData: null,
  pinLength: null,
  punchWindow: null,
  timezone: null,
  weekStartsOn: null,
  sharedScheduleView: null,
};

const KEYS = Object.keys(initialState) as readonly (keyof Settings)[];

export const settingsReducer = createReducer<Settings>(initialState, (builder) =>
  builder.addCase(setSettings, (_state, { payload: { data } }) =>
    KEYS.reduce<Settings>((settings, key) => ({ ...settings, [key]: data[key] ?? null }), initialState),
  ),
);

declare module "../../core/store/state" {
  interface State {
    readonly settings: Settings;
  }
}

export const selectSettings = (state: State): Settings => state.settings;

/** How many digits a person's PIN has. */
export const selectPinLength = (state: State): number => state.settings.pinLength ?? DEFAULT_PIN_LENGTH;
