/*
 * Judges the temperatures of the current probe in two ways that run side by side. Whenever the
 * history grows or a setting of the comparison changes, one compares recent readings and stores
 * whether they are stable. The other takes stored values one by one through the sound alert, the
 * tracking after a record, the way into food and the two recorders. They share their results
 * through the store, and the order of the steps for each value matters.
 */
import { buffers } from "redux-saga";
import { actionChannel, fork, put, type SagaGenerator, select, take, takeLatest } from "typed-redux-saga";
import {
  isTemperatureUnit,
  parseTemperatureString,
  temperatureConverter,
  temperatureIsUserDispatched,
  UNIT_TYPES,
} from "../../listEngine/measurement";
import { updatePreferenceIn } from "../../state/settings/deviceSettings";
import {
  ARRIVAL,
  EXTREME_TEMP_DELTA_FAHRENHEIT,
  JCURVE_DELTA_TYPE,
  MIN_J_CURVE_DELTA_FAHRENHEIT,
  MIN_REQUIRED_SAMPLES,
  PREFERENCES_KEY_PATH,
  ROOM_TEMP_FAHRENHEIT,
} from "../probes/constants";
import type { Probe, ProbeValue } from "../probes/Probe";
import {
  followToFood,
  pushInteractionValueToHistory,
  recordProbeTemperature,
  setLastRecordedTemperature,
  setRequiredJCurveType,
  settleInFirstFood,
  storeCharacteristicValue,
  storeStabilityComparison,
} from "../state/probeActions";
import {
  getIsInFirstFood,
  getIsWanted,
  isAsWarmAsKitchen,
  selectIsRecordingAllowed,
  selectIsStabilizationDisabled,
} from "../state/probeRules";
import {
  getPreferenceSelectorForKeypath,
  selectCurrentProbe,
  selectCurrentTemperatureType,
  selectJCurve,
  selectLastRecordedTemp,
  selectTemperatureHistory,
} from "../state/probeSelectors";
import { probeSoundAlert } from "./probeSoundAlert";

// Decides when a temperature has settled, and what follows from each reading.

const toFahrenheit = (reading: ProbeValue): number => temperatureConverter(reading, UNIT_TYPES.FAHRENHEIT);

type History = readonly { readonly original: string }[];

/**
 * The number of readings to compare. Near the temperature of the room there are more, since the probe may not be in the
 * food yet.
 */
function getRequiredNumberOfReadings(
  { numberOfSeconds }: { readonly numberOfSeconds: number },
  { device }: Partial<Probe>,
  [newest]: History,
): number {
  if (!newest) return MIN_REQUIRED_SAMPLES;
  const { readingsPerSecond = 1 } = device?.interactions.TEMPERATURE ?? {};
  const distance = Math.abs(ROOM_TEMP_FAHRENHEIT - toFahrenheit(newest.original));
  // Far from the temperature of the room the plain time is enough, otherwise it doubles. With 3
  // seconds and 2 readings per second that makes 3 * 2 * 1 = 6 or 3 * 2 * 2 = 12 readings, unless
  // `MIN_REQUIRED_SAMPLES` is more.
  const patience = distance > EXTREME_TEMP_DELTA_FAHRENHEIT ? 1 : 2;
  return Math.max(numberOfSeconds * readingsPerSecond * patience, MIN_REQUIRED_SAMPLES);
}

function* updateProbeStabilizationStatus(): SagaGenerator<void> {
  const unit = yield* select(selectCurrentTemperatureType);
  if ((yield* select(selectIsStabilizationDisabled)) || !isTemperatureUnit(unit)) return;
  const preferences = yield* select(getPreferenceSelectorForKeypath(PREFERENCES_KEY_PATH.STABILIZATION));
  const history = yield* select(selectTemperatureHistory);
  const count = getRequiredNumberOfReadings(preferences, yield* select(selectCurrentProbe), history);
  // With too few readings nothing is dispatched, so this run doesn't judge the temperature at all.
  if (history.length < count) return;
  const [newest = 0, ...older] = history
    .slice(0, count)
    .map(({ original }) => temperatureConverter(original, unit));
  // The differences keep their signs, so a steady drift adds up while readings on both sides of
  // the newest cancel out. For 70, 69, 68 the sum is 1 + 2 = 3, and divided by all three readings
  // the delta is 1. For 70, 69, 71 it is 0.
  const difference = older.reduce((sum, temperature) => sum + newest - temperature, 0);
  const delta = Math.abs(difference) / count;
  yield* put(storeStabilityComparison(delta, delta < preferences.sensitivity));
}

/**
 * Key paths are arrays, which `includes` would compare by identity. Joined to strings they are
 * compared by their content.
 */
const COMPARISON_PATHS = [PREFERENCES_KEY_PATH.NUMBER_OF_SECONDS, PREFERENCES_KEY_PATH.SENSITIVITY].map(
  (path) => path.join("."),
);
const stabilizationSettingsChanged = (action: { readonly type: string }): boolean =>
  updatePreferenceIn.match(action) && COMPARISON_PATHS.includes(action.payload.keyPath.join("."));

const getTemperatureDelta = (
  from: ProbeValue | null | undefined,
  to: ProbeValue | null | undefined,
): { readonly delta: number; readonly isPositive: boolean } | undefined => {
  if (from == null || to == null) return undefined;
  // The sign tells the direction from the first value to the second: a rise is positive, while a
  // fall or no change isn't.
  const difference = toFahrenheit(to) - toFahrenheit(from);
  return { delta: Math.abs(difference), isPositive: difference > 0 };
};

/** Tells how fast the temperature changes, which is how the way into food is known. */
function* followProbe(temperature: ProbeValue): SagaGenerator<void> {
  const { device } = yield* select(selectCurrentProbe);
  const { readingsPerSecond = 1 } = device?.interactions.TEMPERATURE ?? {};
  const history = yield* select(selectTemperatureHistory);
  // One reading more than there are intervals: at 2 readings per second, a span of 2 seconds would
  // need 2 * 2 + 1 = 5.
  const count = ARRIVAL.SECONDS * readingsPerSecond + 1;
  if (history.length < count) return;
  const temperatures = history.slice(0, count).map(({ original }) => toFahrenheit(original));
  // The span between the extremes counts, whatever the direction or order: 70, 74, 71 gives 4.
  const movement = Math.max(...temperatures) - Math.min(...temperatures);
  yield* put(followToFood(movement, 1 / readingsPerSecond, isAsWarmAsKitchen(temperature)));
}

/**
 * The product is negative only if the two lie on opposite sides. A value exactly at the
 * temperature of the room makes it 0, which doesn't count as across.
 */
const areAcrossRoomTemperature = (a: ProbeValue, b: ProbeValue): boolean =>
  (toFahrenheit(a) - ROOM_TEMP_FAHRENHEIT) * (toFahrenheit(b) - ROOM_TEMP_FAHRENHEIT) < 0;

/** After a record the probe has to leave the food and go into the next one before it can record again. */
function* trackDelta(temperature: ProbeValue): SagaGenerator<void> {
  // Works in two stages, kept in the state between readings. Say 165 °F was recorded and the probe
  // now shows 150: if that is more than `minChange`, it has left by falling, so a rise is required
  // next. A later rise from 60 to 80 within two readings, if above the minimum, then clears the
  // record, and null here means that nothing has to be left first.
  const lastRecorded = yield* select(selectLastRecordedTemp);
  if (lastRecorded === null) return;
  const { minChange } = yield* select(getPreferenceSelectorForKeypath(PREFERENCES_KEY_PATH.RECORDING));
  const fromRecord = getTemperatureDelta(lastRecorded, temperature);
  const hasLeft = fromRecord !== undefined && fromRecord.delta > minChange;
  // Index 2 is the reading two steps before the newest, so a move below is measured over two
  // intervals.
  const { length, 2: beforeLast } = yield* select(selectTemperatureHistory);
  // The probe was lost meanwhile, so nobody saw it leave the food.
  if (length === 1 && hasLeft) yield* put(setLastRecordedTemperature(null));
  if (!beforeLast) return;
  const required = yield* select(selectJCurve);
  // Once a direction is required, this branch returns before the code that sets it, so further
  // readings can't turn it round.
  if (required) {
    const move = getTemperatureDelta(beforeLast.original, temperature);
    const isInOtherFood =
      move !== undefined &&
      move.delta > MIN_J_CURVE_DELTA_FAHRENHEIT &&
      // In the air the temperature gets to the other side of the room's too, but slowly.
      (move.isPositive === (required === JCURVE_DELTA_TYPE.POSITIVE) ||
        areAcrossRoomTemperature(lastRecorded, temperature));
    if (isInOtherFood) yield* put(setLastRecordedTemperature(null));
    return;
  }
  if (hasLeft)
    yield* put(setRequiredJCurveType(JCURVE_DELTA_TYPE[fromRecord.isPositive ? "NEGATIVE" : "POSITIVE"]));
}

function* probeHardwareTriggeredRecorder(temperature: ProbeValue): SagaGenerator<void> {
  // A press by the person is enough here: the reading isn't compared with earlier ones, and only
  // the rule on whether recording is allowed can refuse it.
  if (temperatureIsUserDispatched(temperature) && (yield* select(selectIsRecordingAllowed)))
    yield* put(recordProbeTemperature({ temperature }));
}

function* probeAutoRecorder(temperature: ProbeValue): SagaGenerator<void> {
  if (!(yield* select(getIsInFirstFood(temperature)))) return;
  // Read before `settleInFirstFood` is dispatched, so that change of state can't alter the
  // decision about this same reading.
  const isWanted = yield* select(getIsWanted(temperature));
  // After a record the temperature first has to move back: the probe may have been moved within the recorded food.
  if (isWanted && (yield* select(selectLastRecordedTemp)) !== null) return;
  if (!isAsWarmAsKitchen(temperature)) yield* put(settleInFirstFood());
  if (isWanted) yield* put(recordProbeTemperature({ temperature, isAutoRecord: true }));
}

function* handleStoreCharacteristicValue(): SagaGenerator<void> {
  // The channel keeps values that arrive while an earlier one is still being handled. With a plain
  // `take` they would be missed.
  const values = yield* actionChannel<ReturnType<typeof storeCharacteristicValue>>(
    storeCharacteristicValue.type,
    buffers.expanding(),
  );
  for (;;) {
    const { characteristicId, value } = (yield* take(values)).payload;
    const { device } = yield* select(selectCurrentProbe);
    if (device?.interactions.TEMPERATURE?.characteristic !== characteristicId) continue;
    // A text without a number ends here, so the steps below can calculate with the value.
    if (Number.isNaN(parseTemperatureString(value).value)) continue;
    // The steps run one after another on the same reading. `trackDelta` has to come before
    // `probeAutoRecorder`, which does not record while a last record is set: a reading that clears
    // it can then be recorded itself.
    yield* probeSoundAlert(String(value));
    yield* trackDelta(value);
    yield* followProbe(value);
    yield* probeHardwareTriggeredRecorder(value);
    yield* probeAutoRecorder(value);
  }
}

export function* probeStabilization(): SagaGenerator<void> {
  yield* takeLatest(pushInteractionValueToHistory, updateProbeStabilizationStatus);
  yield* takeLatest(stabilizationSettingsChanged, updateProbeStabilizationStatus);
  yield* fork(handleStoreCharacteristicValue);
}
