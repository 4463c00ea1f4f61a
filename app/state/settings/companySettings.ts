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
  /** The location's or the company's, as this device's clock decides. */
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
const TEXTS: readonly string[] = [
  "payPeriod",
  "payPeriodData",
  "timezone",
] satisfies readonly (keyof Settings)[];

/** A row may have a text in a number's column, which SQLite keeps. It counts as not set. */
const isOfItsType = (key: keyof Settings, value: unknown): boolean =>
  typeof value === (TEXTS.includes(key) ? "string" : "number");

export const settingsReducer = createReducer<Settings>(initialState, (builder) =>
  builder.addCase(setSettings, (_state, { payload: { data } }) =>
    KEYS.filter((key) => isOfItsType(key, data[key])).reduce<Settings>(
      (settings, key) => ({ ...settings, [key]: data[key] }),
      initialState,
    ),
  ),
);

declare module "../../core/store/state" {
  interface State {
    readonly settings: Settings;
  }
}

export const selectSettings = (state: State): Settings => state.settings;

const LONGEST_PIN = 12;

/** How many digits a person's PIN has. A length that no PIN can have would keep everybody out. */
export const selectPinLength = ({ settings: { pinLength } }: State): number =>
  pinLength !== null && Number.isInteger(pinLength) && pinLength > 0 && pinLength <= LONGEST_PIN
    ? pinLength
    : DEFAULT_PIN_LENGTH;
