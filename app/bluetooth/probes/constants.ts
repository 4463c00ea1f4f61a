import { PROBE_INTERACTION_TYPES } from "../../core/equipment";
import { enumOf } from "../../core/records/enumOf";

/** Under which the chooser finds the devices that a search for probes has found. */
export const PROBE_GROUP_ID = "probes";

// Milliseconds.
export const DISCOVER_DURATION = 10_000;
/** Less than each try waits, so that the platform says first why it failed. */
export const CONNECTION_TIMEOUT = 4500;

/** Times that a probe is connected and set up anew before it is given up. */
export const PROBE_MAX_CONFIGURE_ATTEMPTS = 3;

/** Whether a device confirms what is written. */
export const CHARACTERISTIC_WRITE_BEHAVIOR = { DEFAULT: "WRITE", NO_RESPONSE: "WRITE_NO_RESPONSE" } as const;

/** Where a list goes after a value was recorded. */
export const NAVIGATION_TYPES = enumOf("NEXT", "BACK");
export type NavigationType = keyof typeof NAVIGATION_TYPES;

/** The way in which a reading has to move before the next one may be recorded. */
export const JCURVE_DELTA_TYPE = enumOf("POSITIVE", "NEGATIVE");
export type JCurveType = keyof typeof JCURVE_DELTA_TYPE;

export const PROBE_MEASUREMENT_TYPE = enumOf("TEMPERATURE", "OIL");
export type ProbeMeasurementType = keyof typeof PROBE_MEASUREMENT_TYPE;

/** Fewest samples of any comparison. */
export const MIN_REQUIRED_SAMPLES = 3;

export const PROBE_STABILIZATION = {
  NUMBER_OF_SECONDS: { MIN: 1, MAX: 10, STEP: 1 },
  SENSITIVITY: {
    MIN: 0.1,
    MAX: 2,
    STEP: 0.1,
    /** Steps of a tenth add up to more than they should. */
    VALUE_NORMALIZER: (value: number): number => Math.round(value * 10) / 10,
  },
  /** So many comparisons are kept, and all of them have to be stable. */
  MIN_COMPARISON_MATCH_COUNT: 3,
} as const;

/** Degrees Fahrenheit. */
export const PROBE_RECORDING = { MIN_CHANGE: { MIN: 1, MAX: 20 } } as const;
/** Seconds. */
export const PROBE_NOTIFICATION = { DISPLAY_TIME: { MIN: 0, MAX: 10, STEP: 1 } } as const;

/** What a tip needs: a thin one takes the temperature of food at once. */
export const PROBE_SETTINGS_PRESETS = { TIP_SIZE: enumOf("THIN", "THICK") } as const;
export type TipSize = keyof typeof PROBE_SETTINGS_PRESETS.TIP_SIZE;

// Degrees Fahrenheit.
export const ROOM_TEMP_FAHRENHEIT = 70;
/** So near to the temperature of the room a probe may still lie in the air. */
export const EXTREME_TEMP_DELTA_FAHRENHEIT = 30;
/** Back by more than this, and the probe is in the next food. */
export const MIN_J_CURVE_DELTA_FAHRENHEIT = 2;

/** Seconds that oil has to be measured. */
export const OIL_RECORDING_TIME = 30;

/** Check points that make one record. */
export const TOTAL_MULTIPOINT_COUNT = 4;

/** No probe tells its temperature more often in a second. */
const MOST_READINGS_PER_SECOND = 2;

/** How many of the newest values are kept of each kind. */
export const PROBE_INTERACTION_HISTORY_TYPES = {
  [PROBE_INTERACTION_TYPES.TEMPERATURE]: {
    // Near the temperature of the room a comparison takes twice the samples.
    length: 2 * PROBE_STABILIZATION.NUMBER_OF_SECONDS.MAX * MOST_READINGS_PER_SECOND,
  },
  [PROBE_INTERACTION_TYPES.TPM]: { length: 5 },
} as const;
export type HistoryType = keyof typeof PROBE_INTERACTION_HISTORY_TYPES;

/** Where people's preferences about probes lie. */
export const PREFERENCES_KEY_PATH = {
  STABILIZATION: ["probe", "stabilization"],
  NUMBER_OF_SECONDS: ["probe", "stabilization", "numberOfSeconds"],
  SENSITIVITY: ["probe", "stabilization", "sensitivity"],
  STABILIZATION_DISABLED: ["probe", "stabilization", "disabled"],
  RECORDING: ["probe", "recording"],
  RECORDING_MIN_CHANGE: ["probe", "recording", "minChange"],
  RECORDING_MIN_CHANGE_ENABLED: ["probe", "recording", "minChangeEnabled"],
  NOTIFICATION_DISPLAY_TIME: ["probe", "notifications", "displayTime"],
} as const;
