import { call, put, type SagaGenerator, takeEvery } from "typed-redux-saga";
import { init, startDiscovery as startDeviceDiscovery } from "../../peripherals/state/deviceManager";
import { connectDevice, initialize, printTestLabel, startDiscovery } from "../state/devices";

/** Carries out what the developer tools ask of devices. It listens on every device, so what it needs comes when it is asked. */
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
