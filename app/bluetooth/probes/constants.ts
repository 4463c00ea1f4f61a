import { PROBE_INTERACTION_TYPES } from "../../core/equipment";
import { enumOf } from "../../core/records/enumOf";

/** The group in which searches keep the probes that they find. */
export const PROBE_GROUP_ID = "probes";

// In milliseconds.
export const DISCOVER_DURATION = 10_000;
/** Less than the time limit of each try, so that the platform tells first why it has failed. */
export const CONNECTION_TIMEOUT = 4500;

/**
 * Milliseconds for the last probe to come back. Only then another one takes its place, which may be in other hands and
 * food.
 */
export const TIME_TO_COME_BACK = 20_000;

/** Milliseconds for people to come back to a page that measures. Then other devices can connect the probe. */
export const TIME_TO_RETURN = 10_000;

/** How often connecting and setting up a probe is tried. */
export const PROBE_MAX_CONFIGURE_ATTEMPTS = 3;

/** With or without a confirmation by the device. */
export const CHARACTERISTIC_WRITE_BEHAVIOR = { DEFAULT: "WRITE", NO_RESPONSE: "WRITE_NO_RESPONSE" } as const;

/** The list goes on to the next item, or back, after a value was recorded. */
export const NAVIGATION_TYPES = enumOf("NEXT", "BACK");
export type NavigationType = keyof typeof NAVIGATION_TYPES;

/** The direction in which a reading has to move before the next one may be recorded. */
export const JCURVE_DELTA_TYPE = enumOf("POSITIVE", "NEGATIVE");
export type JCurveType = keyof typeof JCURVE_DELTA_TYPE;

export const PROBE_MEASUREMENT_TYPE = enumOf("TEMPERATURE", "OIL");
export type ProbeMeasurementType = keyof typeof PROBE_MEASUREMENT_TYPE;

/** The fewest samples for a comparison. */
export const MIN_REQUIRED_SAMPLES = 3;

export const PROBE_STABILIZATION = {
  NUMBER_OF_SECONDS: { MIN: 1, MAX: 10, STEP: 1 },
  SENSITIVITY: {
    MIN: 0.1,
    MAX: 2,
    STEP: 0.1,
    /** Rounds the sum of several steps, which is not exact. */
    VALUE_NORMALIZER: (value: number): number => Math.round(value * 10) / 10,
  },
  /** The number of comparisons that are kept. All of them have to be stable. */
  MIN_COMPARISON_MATCH_COUNT: 3,
} as const;

/** In degrees Fahrenheit. */
export const PROBE_RECORDING = { MIN_CHANGE: { MIN: 1, MAX: 20 } } as const;
/** In seconds. */
export const PROBE_NOTIFICATION = { DISPLAY_TIME: { MIN: 0, MAX: 10, STEP: 1 } } as const;

/** A thin tip gets as warm as the food at once, a thick one later. */
export const PROBE_SETTINGS_PRESETS = { TIP_SIZE: enumOf("THIN", "THICK") } as const;
export type TipSize = keyof typeof PROBE_SETTINGS_PRESETS.TIP_SIZE;

// In degrees Fahrenheit.
export const ROOM_TEMP_FAHRENHEIT = 70;
/** Within this distance to the temperature of the room, a probe may still be in the air. */
export const EXTREME_TEMP_DELTA_FAHRENHEIT = 30;
/** After moving back by more than this, a probe counts as being in the next food. */
export const MIN_J_CURVE_DELTA_FAHRENHEIT = 2;

/**
 * How food is told from the air: in food a change of temperature slows down to a quarter within seconds, in the air only
 * after half a minute. It quickens again when the probe leaves, and by more than when food is stirred. It creeps where food
 * is stirred or slowly warms a thick tip, but also from food into air that is nearly as warm. The movements are those within
 * some seconds, in degrees Fahrenheit.
 */
export const ARRIVAL = {
  SECONDS: 3,
  MOVING: 1,
  CREEPING: 2,
  SLOWED: 1 / 4,
  SECONDS_TO_SLOW: 10,
  LEAVING: 4,
  QUICKENED: 2,
} as const;
/** How warm the air of a kitchen can be, in degrees Fahrenheit. */
export const KITCHEN_AIR = { MIN: 55, MAX: 95 } as const;

/** Seconds for which oil has to be measured. */
export const OIL_RECORDING_TIME = 30;

/** The number of checks that make one record. */
export const TOTAL_MULTIPOINT_COUNT = 4;

/** The most readings that any probe sends in a second. */
const MOST_READINGS_PER_SECOND = 2;

/** The number of the newest values that are kept. */
export const PROBE_INTERACTION_HISTORY_TYPES = {
  [PROBE_INTERACTION_TYPES.TEMPERATURE]: {
    // Twice as many as a comparison takes, since near the temperature of the room it takes twice the samples.
    length: 2 * PROBE_STABILIZATION.NUMBER_OF_SECONDS.MAX * MOST_READINGS_PER_SECOND,
  },
  [PROBE_INTERACTION_TYPES.TPM]: { length: 5 },
} as const;
export type HistoryType = keyof typeof PROBE_INTERACTION_HISTORY_TYPES;

/** The paths of people's settings for probes. */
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
