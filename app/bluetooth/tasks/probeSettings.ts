/*
 * Listens for changes to the probe settings and writes each one to the preferences under its key
 * path. Numbers that people enter are brought into their bounds first, while switches and presets
 * are written as they come. The listeners share no state, and stay active until the saga that
 * forked them ends.
 */
import { put, type SagaGenerator, takeEvery } from "typed-redux-saga";
import { updatePreferenceIn } from "../../state/settings/deviceSettings";
import {
  PREFERENCES_KEY_PATH,
  PROBE_NOTIFICATION,
  PROBE_RECORDING,
  PROBE_STABILIZATION,
  type TipSize,
} from "../probes/constants";
import {
  applyPreset,
  setNotificationDisplayTime,
  setRecordingMinChange,
  setRecordingMinChangeEnabled,
  setStabilizationDisabled,
  setStabilizationNumberOfSeconds,
  setStabilizationSensitivity,
} from "../state/probeActions";

const { NUMBER_OF_SECONDS, SENSITIVITY } = PROBE_STABILIZATION;

interface Bounds {
  readonly MIN: number;
  readonly MAX: number;
}
/**
 * Both ends are allowed: with MIN 1 and MAX 10, a value of 14 gives 10 and 0 gives 1.
 */
const within = ({ MIN, MAX }: Bounds, value: number): number => Math.min(Math.max(value, MIN), MAX);

/**
 * Only prepares the write: nothing is stored until the caller runs it with `yield*`.
 */
const change = (path: keyof typeof PREFERENCES_KEY_PATH, value: number | boolean) =>
  put(updatePreferenceIn(PREFERENCES_KEY_PATH[path], value));

/** A thick tip takes longer to get as warm as the food. */
const PRESETS: Readonly<Record<TipSize, { readonly seconds: number; readonly sensitivity: number }>> = {
  THIN: { seconds: 3, sensitivity: 0.5 },
  THICK: { seconds: 6, sensitivity: 0.3 },
};

/** Stores people's settings, as far as their values are possible. */
export function* probeSettingsSaga(): SagaGenerator<void> {
  yield* takeEvery(setStabilizationNumberOfSeconds, function* ({ payload }) {
    yield* change("NUMBER_OF_SECONDS", within(NUMBER_OF_SECONDS, payload));
  });
  yield* takeEvery(setStabilizationSensitivity, function* ({ payload }) {
    // Normalizes before the limits apply, so a value that normalizing moves past a limit is still
    // stored within it.
    yield* change("SENSITIVITY", within(SENSITIVITY, SENSITIVITY.VALUE_NORMALIZER(payload)));
  });
  yield* takeEvery(setRecordingMinChange, function* ({ payload }) {
    yield* change("RECORDING_MIN_CHANGE", within(PROBE_RECORDING.MIN_CHANGE, payload));
  });
  yield* takeEvery(setNotificationDisplayTime, function* ({ payload }) {
    yield* change("NOTIFICATION_DISPLAY_TIME", within(PROBE_NOTIFICATION.DISPLAY_TIME, payload));
  });
  yield* takeEvery(setStabilizationDisabled, function* ({ payload }) {
    yield* change("STABILIZATION_DISABLED", payload);
  });
  yield* takeEvery(setRecordingMinChangeEnabled, function* ({ payload }) {
    yield* change("RECORDING_MIN_CHANGE_ENABLED", payload);
  });
  // Makes two writes, and each is a change that `probeStabilization` answers with a new
  // comparison. The one after the second write works with both new values.
  yield* takeEvery(applyPreset, function* ({ payload }) {
    const { seconds, sensitivity } = PRESETS[payload];
    yield* change("NUMBER_OF_SECONDS", seconds);
    yield* change("SENSITIVITY", sensitivity);
  });
}
