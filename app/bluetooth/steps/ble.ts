import { call, put, race, type SagaGenerator, select, take } from "typed-redux-saga";
import { pause } from "../../core/async/pause";
import { within } from "../../core/async/within";
import { t } from "../../core/translator";
import type { BleDiscovery, BleEventType } from "../../platform/bluetoothLowEnergy";
import { longUuid } from "../../platform/bluetoothLowEnergy/uuids";
import { CHARACTERISTIC_WRITE_BEHAVIOR } from "../probes/constants";
import { waitForDeviceActionWithCharacteristic } from "../probes/waitForDeviceAction";
import {
  type BleAction,
  CONNECT_ANSWERS,
  cancelDeviceDiscovery,
  type CharacteristicWrite,
  connectToDevice,
  discoverCharacteristics,
  discoverDevices,
  discoverServices,
  END_EVENTS,
  initializeBle,
  isBLEPoweredOn,
  isDeviceConnected,
  readCharacteristic,
  selectBleDevice,
  selectBleDiscoveryStatus,
  setCharacteristicNotification,
  writeCharacteristic,
} from "../state/ble";
import { type BleDevice, isWriting } from "../state/bleDevices";
import { waitForDeviceAction } from "./deviceActions";

// Steps for sagas that use a device. Each makes a request and gives its answer.

// In milliseconds.
const DISCOVERY_DURATION = 40_000;
const CONNECT_TIMEOUT = 15_000;
const PAUSE_BETWEEN_ATTEMPTS = 1000;
const DISCOVERY_PASS = 5000;
const WRITE_FAILURE_WINDOW = 3000;
/** Bluetooth itself gives up after 30 seconds. A command that makes a gateway join its network can take nearly as long. */
const ANSWER_TIMEOUT = 35_000;

const ATTEMPTS = 3;
const CONNECT_ATTEMPTS = 5;

interface OfDevice {
  readonly deviceUuid: string;
}

/** Starts Bluetooth where it is needed, and gives the adapter's state as an action. */
export function* initialize(): SagaGenerator<{ readonly type: string }> {
  if (yield* select(isBLEPoweredOn)) return { type: "BLE_POWERED_ON" };
  yield* put(initializeBle());
  return yield* take<BleAction>([
    "BLE_POWERED_ON",
    "BLE_POWERED_OFF",
    "BLE_UNKNOWN",
    "BLE_UNSUPPORTED",
    "BLE_UNAVAILABLE",
    "BLE_RESETTING",
  ]);
}

function* cancelBleDiscovery(): SagaGenerator<void> {
  if ((yield* select(selectBleDiscoveryStatus)) !== "BLE_DISCOVERY_STARTED") return;
  yield* put(cancelDeviceDiscovery());
  yield* take(["BLE_DISCOVERY_FINISHED", cancelDeviceDiscovery.type]);
}

/** Resolves when the device is found, while the search goes on. */
function* discoverBleDevice(
  device: OfDevice,
  options: BleDiscovery = { timeout: DISCOVERY_DURATION },
): SagaGenerator<void> {
  yield* cancelBleDiscovery();
  yield* put(discoverDevices(options));
  const { found } = yield* race({
    found: call(() => waitForDeviceAction("BLE_FOUND", device)),
    end: take(["BLE_DISCOVERY_FINISHED", cancelDeviceDiscovery.type]),
  });
  if (!found) throw new Error(t("BLE device unavailable"));
}

function* connectBleDevice({ deviceUuid }: OfDevice, timeout = CONNECT_TIMEOUT): SagaGenerator<BleAction> {
  yield* put(connectToDevice({ deviceUuid, timeout }));
  return yield* waitForDeviceAction(CONNECT_ANSWERS, { deviceUuid });
}

function* discoverBleServices({ deviceUuid }: OfDevice): SagaGenerator<BleAction> {
  yield* put(discoverServices({ deviceUuid }));
  return yield* waitForDeviceAction(
    [
      "BLE_SERVICE_DISCOVERY_FAILED",
      "BLE_SERVICE_DISCOVERY_FINISHED",
      "BLE_DEVICE_NOT_CONNECTED",
      "BLE_DISCONNECTED",
    ],
    { deviceUuid },
  );
}

function* discoverBleCharacteristics(
  service: OfDevice & { readonly serviceUuid: string },
): SagaGenerator<BleAction> {
  yield* put(discoverCharacteristics(service));
  return yield* waitForDeviceAction(
    [
      "BLE_CHARACTERISTIC_DISCOVERY_FAILED",
      "BLE_CHARACTERISTIC_DISCOVERY_FINISHED",
      "BLE_DEVICE_NOT_CONNECTED",
      "BLE_DISCONNECTED",
    ],
    service,
  );
}

/** Tries again until an answer is of an accepted type. */
function* retryBleEffect(
  effect: () => SagaGenerator<BleAction>,
  accepted: BleEventType | readonly BleEventType[],
  attempts = ATTEMPTS,
): SagaGenerator<BleAction> {
  const types: readonly string[] = [accepted].flat();
  let failure: unknown = new Error(t("BLE effect retry timeout"));
  for (let attempt = 1; ; attempt++) {
    try {
      const answer = yield* effect();
      if (types.includes(answer.type)) return answer;
    } catch (error) {
      failure = error;
    }
    if (attempt >= attempts) throw failure;
    yield* call(pause, PAUSE_BETWEEN_ATTEMPTS);
  }
}

/** Gives undefined if it takes too long. */
function* discoverWithinPass(device: OfDevice): SagaGenerator<BleDevice["services"]> {
  const discover = () => retryBleEffect(() => discoverBleServices(device), "BLE_SERVICE_DISCOVERY_FINISHED");
  try {
    const answer = yield* within(DISCOVERY_PASS, discover);
    return answer && (yield* select(selectBleDevice, device))?.services;
  } catch {
    throw new Error(t("Could not discover device services"));
  }
}

function* discoverWantedCharacteristics(
  service: OfDevice & { readonly serviceUuid: string },
): SagaGenerator<void> {
  const discover = () =>
    retryBleEffect(
      () => discoverBleCharacteristics(service),
      ["BLE_DISCONNECTED", "BLE_CHARACTERISTIC_DISCOVERY_FINISHED"],
    );
  let answer: BleAction | undefined;
  try {
    answer = yield* within(DISCOVERY_PASS, discover);
  } catch {
    // The error below tells of it.
  }
  if (!answer) throw new Error(t("Could not discover device service characteristics"));
  if (answer.type === "BLE_DISCONNECTED") throw new Error(t("Device disconnected"));
}

/** Connects to a device and prepares one of its services. The caller has to set a time limit. */
export function* prepBle(
  device: OfDevice,
  discovery: BleDiscovery | undefined,
  serviceUuid: string,
): SagaGenerator<void> {
  const { deviceUuid } = device;
  if (!(yield* select(isBLEPoweredOn))) throw new Error(t("Bluetooth Low Energy is not powered on"));
  if (!(yield* select(selectBleDevice, device))) yield* discoverBleDevice(device, discovery);
  // After a new connection everything has to be discovered again, or the system refuses to read from the device.
  const wasConnected = yield* select(isDeviceConnected, deviceUuid);
  if (!wasConnected) yield* retryBleEffect(() => connectBleDevice(device), "BLE_CONNECTED", CONNECT_ATTEMPTS);

  let services = wasConnected ? (yield* select(selectBleDevice, device))?.services : undefined;
  while (!services) services = yield* discoverWithinPass(device);
  const service = services[longUuid(serviceUuid)];
  if (!service) throw new Error(t("Could not discover device services"));
  if (!wasConnected || !service.characteristics)
    yield* discoverWantedCharacteristics({ deviceUuid, serviceUuid });
}

/**
 * Waits for the answer to a request about this characteristic, or for the end of the connection. Gives undefined after 35
 * seconds.
 */
export function* waitForAnswer(
  types: readonly BleEventType[],
  device: OfDevice,
  characteristicUuid: string,
): SagaGenerator<BleAction | undefined> {
  return yield* within(ANSWER_TIMEOUT, () =>
    waitForDeviceActionWithCharacteristic(types, device, longUuid(characteristicUuid)),
  );
}

/** Reads a value. The result is that of `waitForAnswer`. */
export function* readBleCharacteristic(
  deviceUuid: string,
  serviceUuid: string,
  characteristicUuid: string,
): SagaGenerator<BleAction | undefined> {
  yield* put(readCharacteristic({ deviceUuid, serviceUuid, characteristicUuid }));
  return yield* waitForAnswer(
    [
      "BLE_READ_CHARACTERISTIC",
      "BLE_READ_CHARACTERISTIC_FAILED",
      "BLE_CHARACTERISTIC_NOT_FOUND",
      "BLE_SERVICE_NOT_FOUND",
    ],
    { deviceUuid },
    characteristicUuid,
  );
}

/** Waits for a while after the write, since some devices confirm it first and refuse it then. */
export function* writeBleCharacteristic(
  write: CharacteristicWrite,
  timeout = WRITE_FAILURE_WINDOW,
): SagaGenerator<void> {
  const { services } = (yield* select(selectBleDevice, write)) ?? {};
  const service = services?.[longUuid(write.serviceUuid)];
  if (service && isWriting(service))
    yield* waitForDeviceAction(
      [
        "BLE_WRITE_CHARACTERISTIC",
        "BLE_WRITE_CHARACTERISTIC_FAILED",
        "BLE_CHARACTERISTIC_NOT_FOUND",
        "BLE_SERVICE_NOT_FOUND",
        ...END_EVENTS,
      ],
      write,
    );
  yield* put(writeCharacteristic(write));
  const { failure } = yield* race({
    failure: take(["BLE_WRITE_CHARACTERISTIC_FAILED", "BLE_CHARACTERISTIC_NOT_FOUND"]),
    isSent: call(pause, timeout),
  });
  if (failure) throw new Error(t("Error sending the device command"));
}

export function* setBleCharacteristicNotification(
  deviceUuid: string,
  serviceUuid: string,
  characteristicUuid: string,
  enable: 0 | 1,
): SagaGenerator<void> {
  yield* put(
    setCharacteristicNotification({
      deviceUuid,
      serviceUuid,
      characteristicUuid,
      enable,
      behavior: CHARACTERISTIC_WRITE_BEHAVIOR.NO_RESPONSE,
    }),
  );
}
