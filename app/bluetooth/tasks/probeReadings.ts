import { call, put, race, type SagaGenerator, select, take, takeEvery, takeLatest } from "typed-redux-saga";
import { pause } from "../../core/async/pause";
import { nowInSeconds } from "../../core/time";
import { readCharacteristic } from "../state/ble";
import {
  recordProbeTemperature,
  removeCurrentProbe,
  setRecordingEndTime,
  startProbeTimeBasedProgress,
  turnOnManualReading,
  updateCurrentItem,
} from "../state/probeActions";
import {
  currentItemSelector,
  currentTPMSelector,
  selectCurrentProbe,
  selectRecordingTime,
} from "../state/probeSelectors";

// For probes that have to be asked for their values, and for those that measure for a certain time.

const PAUSE_BETWEEN_ROUNDS = 3000;
const PAUSE_BETWEEN_READS = 100;

function* startAskingReadingsFromProbe(): SagaGenerator<void> {
  for (;;) {
    yield* call(pause, PAUSE_BETWEEN_ROUNDS);
    const { deviceUuid, device } = yield* select(selectCurrentProbe);
    if (!deviceUuid || !device) continue;
    for (const type of device.manualReadings ?? []) {
      const place = device.interactions[type];
      if (!place) continue;
      const { service: serviceUuid, characteristic: characteristicUuid } = place;
      yield* put(readCharacteristic({ deviceUuid, serviceUuid, characteristicUuid }));
      yield* call(pause, PAUSE_BETWEEN_READS);
    }
  }
}

export function* probeManualReadingListener(): SagaGenerator<void> {
  yield* takeLatest(turnOnManualReading, startAskingReadingsFromProbe);
}

const endProgress = () => put(setRecordingEndTime(null));

function* untilOtherItem(id: string | undefined): SagaGenerator<true> {
  while ((yield* select(currentItemSelector))?.id === id) yield* take(updateCurrentItem);
  return true;
}

/**
 * Measures oil for its time, and then records the value. It ends without a record if people go to another item, since
 * the value belongs to the first one.
 */
function* startProgress(): SagaGenerator<void> {
  const seconds = yield* select(selectRecordingTime);
  const item = yield* select(currentItemSelector);
  yield* put(setRecordingEndTime(nowInSeconds() + seconds));
  const { hasMoved } = yield* race({
    isOver: call(pause, seconds * 1000),
    hasMoved: call(untilOtherItem, item?.id),
  });
  if (!hasMoved) {
    const temperature = yield* select(currentTPMSelector);
    yield* put(recordProbeTemperature({ temperature, isAutoRecord: true }));
  }
  yield* endProgress();
}

export function* probeTimeBasedStabilization(): SagaGenerator<void> {
  yield* takeLatest(startProbeTimeBasedProgress, startProgress);
  yield* takeEvery(removeCurrentProbe, function* () {
    yield* endProgress();
  });
}
