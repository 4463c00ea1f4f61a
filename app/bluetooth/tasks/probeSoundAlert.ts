import { call, put, type SagaGenerator, select, spawn } from "typed-redux-saga";
import { temperatureConverter } from "../../listEngine/measurement";
import { TOTAL_MULTIPOINT_COUNT } from "../probes/constants";
import { PROBE_SOUND_ALERTS_FILE, playSound } from "../probes/playSound";
import { getSoundAlert, RANGE_TYPES, type SoundAlert } from "../probes/soundAlerts";
import { recordProbeTemperature, setLastSoundAlert, storeMultipointCheck } from "../state/probeActions";
import { selectIsBeforeOtherFood } from "../state/probeRules";
import {
  currentItemSelector,
  selectAwaitsPress,
  selectFivePointProbeEnabled,
  selectLastSoundAlert,
  selectMultipointCheckCount,
  selectTemperatureHistory,
} from "../state/probeSelectors";

/** In degrees Celsius from one reading to the next but one. In food at rest they differ less, and on the way more. */
const MOVING = 0.3;

/** Plays a sound. A failure is logged already, and must not end the tasks of the store. */
function* beep(soundEffect: string): SagaGenerator<void> {
  try {
    yield* call(playSound, PROBE_SOUND_ALERTS_FILE[soundEffect]);
  } catch {
    // The reading counts without its beep.
  }
}

/** Whether the temperature goes back to where it came from, as it does on the way out of food. */
function* isLeaving({ range }: SoundAlert): SagaGenerator<boolean> {
  const [newest, , before] = yield* select(selectTemperatureHistory);
  if (!newest || !before) return false;
  const change = newest.value - before.value;
  return (range === RANGE_TYPES.ABOVE ? -change : change) > MOVING;
}

/** Beeps once when a reading comes into the range of an alert, and after a record once in other food. */
export function* probeSoundAlert(temperature: string): SagaGenerator<void> {
  const item = yield* select(currentItemSelector);
  if (!item) return;
  const alert = getSoundAlert(item, temperatureConverter(temperature, item.itemTemplate?.unit));
  const last = yield* select(selectLastSoundAlert);
  if (!alert) {
    if (last.range !== undefined) yield* put(setLastSoundAlert({}));
    return;
  }
  if (yield* isLeaving(alert)) {
    if (last.isRecorded) yield* put(setLastSoundAlert({}));
    return;
  }
  if (last.temperature === alert.temperature && last.range === alert.range) return;
  if (yield* select(selectIsBeforeOtherFood)) return;
  yield* put(setLastSoundAlert(alert));
  yield* spawn(beep, alert.soundEffect);
  const mayRecord = (yield* select(selectFivePointProbeEnabled)) && !(yield* select(selectAwaitsPress));
  if (alert.range !== RANGE_TYPES.ABOVE || !mayRecord) return;
  yield* put(storeMultipointCheck(temperature));
  if ((yield* select(selectMultipointCheckCount)) >= TOTAL_MULTIPOINT_COUNT)
    yield* put(recordProbeTemperature({ temperature, isFivePointProbe: true }));
}
