import { buffers, type Channel, channel } from "redux-saga";
import {
  call,
  cancel,
  flush,
  fork,
  put,
  race,
  type SagaGenerator,
  select,
  take,
  takeEvery,
  takeLatest,
} from "typed-redux-saga";
import { pause } from "../../core/async/pause";
import { bluetoothLowEnergy } from "../../platform/bluetoothLowEnergy";
import { clock } from "../../platform/clock";
import { connectAndSubscribe } from "../probes/connectAndSubscribe";
import { type ProbeMeasurementType, TIME_TO_COME_BACK, TIME_TO_RETURN } from "../probes/constants";
import { getMeasurementType, type Probe } from "../probes/Probe";
import { bleDisconnected, selectDevices } from "../state/ble";
import {
  chooseProbe,
  removeCurrentProbe,
  setRecordingEndTime,
  startProbeManager,
  stopProbeManager,
  updateConfigurationFlag,
  updateConnectAttemptFlag,
  updateCurrentItem,
  updatePeriodicFlag,
  updateProbeManualSelect,
} from "../state/probeActions";
import {
  isCurrentProbeConnected,
  probeManualSelect,
  selectCurrentProbe,
  selectHeldProbe,
  selectIsProbeWanted,
  selectLastProbes,
  selectSetUpPending,
  selectWantedMeasurementType,
} from "../state/probeSelectors";
import { clearOtherProbesHandler, probeDiscoverer } from "./probeDiscovery";
import { probeManualReadingListener, probeTimeBasedStabilization } from "./probeReadings";
import { probeSettingsSaga } from "./probeSettings";
import { probeStabilization } from "./probeStabilization";
import {
  probeActionHandler,
  probeCharacteristicNotificationHandler,
  probeDisconnectionHandler,
} from "./probeValues";

/**
 * Connects probes that are found, unless people are choosing one. The last one has time to come before another one takes
 * its place. Whoever soon comes back keeps that one, too. A probe that is of no use for the item makes room for one that is,
 * unless people have chosen it.
 */
function* probeAutoSubscriber(foundProbes: Channel<Probe>, chosenUuid?: string): SagaGenerator<void> {
  let search: { readonly wanted: ProbeMeasurementType; readonly since: number } | undefined;
  for (;;) {
    const wanted = yield* select(selectWantedMeasurementType);
    if (yield* select(isCurrentProbeConnected)) {
      const { deviceUuid, device } = yield* select(selectCurrentProbe);
      if (deviceUuid && deviceUuid === (yield* select(selectSetUpPending))) {
        yield* connectAndSubscribe({ deviceUuid, device });
        continue;
      }
      if (deviceUuid === chosenUuid || getMeasurementType({ device }) === wanted) {
        yield* put(updatePeriodicFlag(false));
        yield* flush(foundProbes);
        yield* take([removeCurrentProbe.type, updateCurrentItem.type]);
        search = undefined;
        continue;
      }
    }
    if (search?.wanted !== wanted) search = { wanted, since: clock.now() };
    yield* put(updatePeriodicFlag(true));
    // Closing the chooser also ends the search, so it has to begin again.
    const { probe } = yield* race({
      probe: take(foundProbes),
      chooser: take(updateProbeManualSelect),
      item: take(updateCurrentItem),
    });
    if (!probe) continue;
    if ((yield* select(isCurrentProbeConnected)) && getMeasurementType(probe) !== wanted) continue;
    const { deviceUuid } = probe;
    const { [wanted]: last = deviceUuid } = yield* select(selectLastProbes);
    const isKept = last === deviceUuid || (yield* select(selectDevices))[deviceUuid]?.connected;
    if (!isKept && clock.now() - search.since < TIME_TO_COME_BACK) continue;
    if (yield* select(probeManualSelect)) yield* take(updateProbeManualSelect);
    else yield* connectAndSubscribe(probe);
  }
}

/** Connects the probe that a person has chosen. A newer choice replaces it. */
function* handleUserChoice(probe: Probe): SagaGenerator<void> {
  for (let chosen: Probe | undefined = probe; chosen;) {
    const { newer }: { readonly newer?: ReturnType<typeof chooseProbe> } = yield* race({
      isDone: call(connectAndSubscribe, chosen),
      newer: take(chooseProbe),
    });
    chosen = newer?.payload;
  }
}

function* watchProbes(): SagaGenerator<void> {
  yield* fork(probeStabilization);
  const foundProbes = yield* call(() => channel<Probe>(buffers.expanding(3)));
  yield* fork(probeDiscoverer, foundProbes);
  yield* fork(probeCharacteristicNotificationHandler);
  yield* fork(probeActionHandler);
  yield* fork(clearOtherProbesHandler);
  yield* fork(probeManualReadingListener);
  yield* fork(probeTimeBasedStabilization);
  yield* takeEvery(bleDisconnected, probeDisconnectionHandler);

  // Resets the flags of an attempt that was interrupted when this was last stopped.
  yield* put(updateConnectAttemptFlag(false));
  yield* put(updateConfigurationFlag(false));
  const { deviceUuid } = yield* select(selectCurrentProbe);
  if (deviceUuid && !(yield* select(isCurrentProbeConnected))) yield* put(removeCurrentProbe());
  let chosenUuid: string | undefined;
  for (;;) {
    const { choice } = yield* race({
      automatic: call(probeAutoSubscriber, foundProbes, chosenUuid),
      choice: take(chooseProbe),
    });
    if (!choice) continue;
    yield* handleUserChoice(choice.payload);
    ({ deviceUuid: chosenUuid } = yield* select(selectCurrentProbe));
  }
}

/** Runs while a screen that measures has its modules loaded. The screen starts and stops the work itself. */
export function* probeManager(): SagaGenerator<void> {
  yield* fork(probeSettingsSaga);
  for (;;) {
    while (!(yield* select(selectIsProbeWanted))) yield* take(startProbeManager);
    const watching = yield* fork(watchProbes);
    yield* take(stopProbeManager);
    yield* cancel(watching);
    // While a time is set, no new measurement of oil can begin.
    yield* put(setRecordingEndTime(null));
  }
}

/** Lets the probe go once people have left the pages that measure, unless they soon come back to one. */
export function* probeRelease(): SagaGenerator<void> {
  yield* takeLatest([startProbeManager.type, stopProbeManager.type], function* ({ type }) {
    if (type === startProbeManager.type) return;
    yield* call(pause, TIME_TO_RETURN);
    const deviceUuid = yield* select(selectHeldProbe);
    if (deviceUuid) bluetoothLowEnergy.disconnectFromDevice({ deviceUuid });
  });
}
