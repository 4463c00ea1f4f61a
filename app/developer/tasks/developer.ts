import { call, put, type SagaGenerator, takeEvery } from "typed-redux-saga";
import { init, startDiscovery as startDeviceDiscovery } from "../../peripherals/state/deviceManager";
import { connectDevice, initialize, printTestLabel, startDiscovery } from "../state/devices";

/**
 * Carries out requests of the developer tools to devices. It runs on every device, so it loads the code for a request
 * only when that comes.
 */
export function* developer(): SagaGenerator<void> {
  yield* takeEvery(initialize, function* ({ payload }) {
    yield* put(init(payload));
  });
  yield* takeEvery(startDiscovery, function* ({ payload }) {
    yield* put({ type: startDeviceDiscovery.type, payload });
  });
  yield* takeEvery(connectDevice, function* ({ payload }) {
    const { runRoutine } = yield* call(() => import("../routines/runRoutine"));
    yield* runRoutine(payload);
  });
  yield* takeEvery(printTestLabel, function* ({ payload }) {
    const { printOnUsb } = yield* call(() => import("../usbLabels/printOnUsb"));
    yield* printOnUsb(payload);
  });
}
