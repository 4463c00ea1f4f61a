import { call, put, type SagaGenerator, select, spawn } from "typed-redux-saga";
import { temperatureConverter } from "../../listEngine/measurement";
import { TOTAL_MULTIPOINT_COUNT } from "../probes/constants";
import { PROBE_SOUND_ALERTS_FILE, playSound } from "../probes/playSound";
import { getSoundAlert, RANGE_TYPES } from "../probes/soundAlerts";
import { recordProbeTemperature, setLastSoundAlert, storeMultipointCheck } from "../state/probeActions";
import {
  currentItemSelector,
  selectAwaitsPress,
  selectFivePointProbeEnabled,
  selectLastRecordedTemp,
  selectLastSoundAlert,
  selectMultipointCheckCount,
} from "../state/probeSelectors";

/** Plays a sound. A failure is logged already, and must not end the tasks of the store. */
function* beep(soundEffect: string): SagaGenerator<void> {
  try {
    yield* call(playSound, PROBE_SOUND_ALERTS_FILE[soundEffect]);
  } catch {
    // The reading counts without its beep.
  }
}

/** Beeps once when a reading comes into the range of an alert. */
export function* probeSoundAlert(temperature: string): SagaGenerator<void> {
  const item = yield* select(currentItemSelector);
  if (!item || (yield* select(selectLastRecordedTemp)) !== null) return;
  const alert = getSoundAlert(item, temperatureConverter(temperature, item.itemTemplate?.unit));
  const last = yield* select(selectLastSoundAlert);
  if (!alert) {
    if (last.range !== undefined) yield* put(setLastSoundAlert({}));
    return;
  }
  if (last.temperature === alert.temperature && last.range === alert.range) return;
  yield* put(setLastSoundAlert(alert));
  yield* spawn(beep, alert.soundEffect);
  const mayRecord = (yield* select(selectFivePointProbeEnabled)) && !(yield* select(selectAwaitsPress));
  if (alert.range !== RANGE_TYPES.ABOVE || !mayRecord) return;
  yield* put(storeMultipointCheck(temperature));
  if ((yield* select(selectMultipointCheckCount)) >= TOTAL_MULTIPOINT_COUNT)
    yield* put(recordProbeTemperature({ temperature, isFivePointProbe: true }));
}
