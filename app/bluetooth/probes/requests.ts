/*
 * Turns actions and the events that answer them into steps of a saga. A step sends its action,
 * waits for an event of the same device and checks its type; a failure throws, which leaves the
 * next move to the caller. Connecting comes first, as it also makes the probe the current one.
 * Then services and their characteristics are discovered, values read and notifications turned on.
 * Disconnecting waits for no answer.
 */
import { call, put, type SagaGenerator } from "typed-redux-saga";
import { pause } from "../../core/async/pause";
import type { BleEventType } from "../../platform/bluetoothLowEnergy";
import {
  type BleAction,
  CONNECT_ANSWERS,
  clearDevice,
  connectToDevice,
  disconnectFromDevice,
  discoverCharacteristics,
  discoverServices,
  readCharacteristic,
  setCharacteristicNotification,
} from "../state/ble";
import {
  removeCurrentProbe,
  storeCurrentProbe,
  updatePeriodicFlag,
  updateSetUpPending,
} from "../state/probeActions";
import { CHARACTERISTIC_WRITE_BEHAVIOR, CONNECTION_TIMEOUT } from "./constants";
import type { InteractionType, Probe } from "./Probe";
import { waitForDeviceAction } from "./waitForDeviceAction";

// Requests to a probe while it is connected and set up. Only connecting is tried again.

const MAX_PROBE_CONNECT_TRIES = 2;
const PROBE_CONNECT_FAIL_DELAY = 2000;

/** Sends a request and waits for an answer. Any answer but the first one of the list is a failure. */
export function* request(
  probe: Probe,
  action: { readonly type: string },
  answers: readonly [BleEventType, ...BleEventType[]],
  failure: string,
): SagaGenerator<BleAction> {
  yield* put(action);
  const { result } = yield* waitForDeviceAction(answers, probe);
  // After a timeout there is no result, so the comparison fails for it too. The order of `answers`
  // matters: the success has to be first.
  if (result?.type !== answers[0]) throw new Error(failure);
  return result;
}

export function* connect(probe: Probe): SagaGenerator<void> {
  const { deviceUuid } = probe;
  yield* put(updateSetUpPending(deviceUuid));
  // Ends by the break or the error: a failure at `tries` 1 leads to a second request, and one at
  // `tries` 2 throws.
  for (let tries = 1; ; tries++) {
    yield* put(connectToDevice({ deviceUuid, timeout: CONNECTION_TIMEOUT }));
    const { result } = yield* waitForDeviceAction(CONNECT_ANSWERS, probe);
    if (result?.type === "BLE_CONNECTED") break;
    if (tries === MAX_PROBE_CONNECT_TRIES) throw new Error(`Unable to connect to probe: ${deviceUuid}`);
    // A timeout has no result and has taken its time already, so the next try follows at once.
    // After an answer such as BLE_CONNECT_FAILED the pause comes first.
    if (result) yield* call(pause, PROBE_CONNECT_FAIL_DELAY);
  }
  // The store takes values only from the current probe.
  yield* put(storeCurrentProbe(probe));
}

export function* discoverProbeServices(probe: Probe): SagaGenerator<readonly string[]> {
  const { deviceUuid } = probe;
  const { payload } = yield* request(
    probe,
    discoverServices({ deviceUuid }),
    [
      "BLE_SERVICE_DISCOVERY_FINISHED",
      "BLE_SERVICE_DISCOVERY_FAILED",
      "BLE_DISCONNECTED",
      "BLE_DEVICE_NOT_CONNECTED",
    ],
    `Unable to discover services for device ${deviceUuid}`,
  );
  // An answer without a list counts as a probe without services, not as a failure.
  return payload.services ?? [];
}

export function* discoverProbeCharacteristics(
  probe: Probe,
  serviceUuid: string,
): SagaGenerator<readonly string[]> {
  const { deviceUuid } = probe;
  const { payload } = yield* request(
    probe,
    discoverCharacteristics({ deviceUuid, serviceUuid }),
    [
      "BLE_CHARACTERISTIC_DISCOVERY_FINISHED",
      "BLE_CHARACTERISTIC_DISCOVERY_FAILED",
      "BLE_DISCONNECTED",
      "BLE_DEVICE_NOT_CONNECTED",
    ],
    `Unable to discover characteristics for device ${deviceUuid}`,
  );
  return payload.characteristics ?? [];
}

interface Place {
  readonly service: string;
  readonly characteristic: string;
}

export function* readFrom(probe: Probe, { service, characteristic }: Place): SagaGenerator<string> {
  const { deviceUuid } = probe;
  const { payload } = yield* request(
    probe,
    readCharacteristic({ deviceUuid, serviceUuid: service, characteristicUuid: characteristic }),
    ["BLE_READ_CHARACTERISTIC", "BLE_READ_CHARACTERISTIC_FAILED", "BLE_DISCONNECTED"],
    `Unable to read characteristic ${characteristic} on device ${deviceUuid}`,
  );
  return payload.value ?? "";
}

/** Reads the values that the probe gives only once. They get into the store like all others. */
export function* read(probe: Probe): SagaGenerator<void> {
  // A probe without a definition has nothing to read.
  const { readings = [], interactions = {} } = probe.device ?? {};
  for (const type of readings) {
    const place = interactions[type];
    // One at a time. The returned text isn't needed here, since the same event changes the store.
    // The first failure throws and skips the remaining readings.
    if (place) yield* readFrom(probe, place);
  }
}

export function* enableNotifications(
  deviceUuid: string,
  serviceUuid: string,
  characteristicUuid: string,
  interactionType: InteractionType,
): SagaGenerator<void> {
  try {
    yield* request(
      { deviceUuid },
      setCharacteristicNotification({
        deviceUuid,
        serviceUuid,
        characteristicUuid,
        enable: 1,
        behavior: CHARACTERISTIC_WRITE_BEHAVIOR.NO_RESPONSE,
      }),
      ["BLE_SET_CHARACTERISTIC_NOTIFY", "BLE_SET_CHARACTERISTIC_NOTIFY_FAILED", "BLE_DISCONNECTED"],
      `Unable to subscribe to characteristic ${characteristicUuid} on device ${deviceUuid}`,
    );
  } catch (error) {
    // Not every probe of this model has a lock.
    if (interactionType !== "TEMPERATURE_LOCK") throw error;
  }
}

/** Disconnects a probe. Afterwards there is no current one. */
export function* disconnect({ deviceUuid }: Probe): SagaGenerator<void> {
  // No answer is awaited, so the store forgets the probe at once, even if the device is slow to
  // disconnect.
  yield* put(disconnectFromDevice({ deviceUuid }));
  yield* put(removeCurrentProbe());
  yield* put(clearDevice(deviceUuid));
  yield* put(updatePeriodicFlag(true));
}
