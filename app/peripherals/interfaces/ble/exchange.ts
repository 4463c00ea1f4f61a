/*
 * Carries out connecting, sending, pinging, disconnecting and bonding for one device. Calls to the
 * platform give no result here: each step starts a request and then waits with `expectAnswer` for
 * the event that answers it, which throws on failure or when time runs out. `withEvents` supplies
 * the events and has to surround the request, so that a quick answer is not lost. A device must be
 * connected, and its services discovered, before messages are sent. `send` then picks the
 * characteristic by the message's code and either writes or reads.
 */
import { call, cancelled, put, type SagaGenerator, select } from "typed-redux-saga";
import { effectResult } from "../../../core/async/effectResult";
import { pause } from "../../../core/async/pause";
import { bluetoothLowEnergy as ble } from "../../../platform/bluetoothLowEnergy";
import { device as thisDevice } from "../../../platform/device";
import { ACTION_NAMES } from "../../deviceManager/constants";
import type { ManagedDevice } from "../../deviceManager/devices";
import type { DeviceMessage, MessageResult } from "../../deviceManager/messages";
import type { CharacteristicDefinition } from "../../deviceTypes/DeviceType";
import { getDeviceType } from "../../deviceTypes/deviceTypes";
import { ErrorCode } from "../../errors/ErrorCode";
import { BLEErrors } from "../../errors/groups";
import { INTERFACE_TYPES } from "../../interfaceTypes";
import { deviceConnected } from "../../state/deviceManager";
import { deviceConnectedOnInterface } from "../../state/devices";
import {
  CONNECT_TIMEOUT,
  CONNECT_TIMEOUT_BUFFER,
  DISCOVERY_TIMEOUT,
  MAX_MTU_SIZE,
  MTU_DEFAULT,
  MTU_TIMEOUT,
  PAUSE_BETWEEN_PACKETS,
  POST_CONNECT_DELAY,
  POST_WRITE_FAILURE_DELAY,
  RECEIVE_MESSAGE_TIMEOUT,
  SERVICE_DISCOVERY_TIMEOUT,
  SET_CHARACTERISTIC_TIMEOUT,
  SUBSCRIBED_MESSAGE_TIMEOUT,
  WRITE_TIMEOUT,
} from "./constants";
import { type BleEvents, expectAnswer, withEvents } from "./requests";

// Sends messages to one Bluetooth LE device, and reads its answers.

const { BLE } = INTERFACE_TYPES;

/**
 * The empty default just satisfies the type. `connect` and `bondDevice` check for a missing UUID
 * themselves before they ask the platform for anything.
 */
const uuidOf = ({ bleDeviceUuid = "" }: ManagedDevice): string => bleDeviceUuid;

/**
 * Waits for two events in turn, the start and the end of the discovery. Both must come before the
 * next service is asked for.
 */
function* discoverCharacteristics(
  device: ManagedDevice,
  events: BleEvents,
  serviceUuid: string,
): SagaGenerator<void> {
  const action = ACTION_NAMES.DISCOVER_CHARACTERISTICS;
  ble.discoverCharacteristics({ deviceUuid: uuidOf(device), serviceUuid });
  yield* expectAnswer(device, events, {
    answer: "BLE_CHARACTERISTIC_DISCOVERY_STARTED",
    milliseconds: DISCOVERY_TIMEOUT,
    action,
    failure: "CONNECT_FAILED",
    silence: "DISCOVERY_FAILED",
  });
  yield* expectAnswer(device, events, {
    answer: "BLE_CHARACTERISTIC_DISCOVERY_FINISHED",
    action,
    failure: "DISCOVERY_FAILED",
  });
}

/** Some devices refuse to be written to before they were asked for their services. */
function* discoverServices(device: ManagedDevice, events: BleEvents): SagaGenerator<void> {
  const action = ACTION_NAMES.DISCOVER_SERVICES;
  ble.discoverServices({ deviceUuid: uuidOf(device) });
  yield* expectAnswer(device, events, {
    answer: "BLE_SERVICE_DISCOVERY_STARTED",
    milliseconds: DISCOVERY_TIMEOUT,
    action,
    failure: "CONNECT_FAILED",
    silence: "DISCOVERY_FAILED",
  });
  const { payload } = yield* expectAnswer(device, events, {
    answer: "BLE_SERVICE_DISCOVERY_FINISHED",
    milliseconds: SERVICE_DISCOVERY_TIMEOUT,
    action,
    failure: "DISCOVERY_FAILED",
  });
  const { services = [] } = payload;
  // A discovery that finishes with no services counts as failed, since there would be nothing to
  // read from or write to.
  if (services.length === 0)
    throw new ErrorCode(BLEErrors.CODES.DISCOVERY_FAILED, {
      action,
      deviceName: device.name,
      discovery: "services",
    });
  // Takes one service at a time. The waits name the kind of event but not the service, so requests
  // that overlap could take each other's answers.
  for (const service of services) yield* discoverCharacteristics(device, events, service);
}

/**
 * Returns true once the device is connected and its services are known. The messages are not used;
 * they are there because `ping` and the interface's hooks pass them.
 */
export function* connect(
  device: ManagedDevice,
  _messages: readonly DeviceMessage[],
  timeout: number,
): SagaGenerator<true> {
  const action = ACTION_NAMES.CONNECT;
  const { id, name: deviceName, bleDeviceUuid: deviceUuid } = device;
  if (!deviceUuid)
    throw new ErrorCode(BLEErrors.CODES.MISSING_PARAMS, { action, deviceName, params: ["deviceUuid"] });
  // A device that the store holds as connected is left alone, and its services are not discovered
  // again.
  if (yield* select(deviceConnectedOnInterface, id, BLE)) return true;
  return yield* withEvents(device, function* (events) {
    ble.connectToDevice({ deviceUuid, timeout });
    // Waits 5500 ms, the 5000 of the connection plus a buffer of 500, whatever `timeout` the
    // platform was given.
    yield* expectAnswer(device, events, {
      answer: "BLE_CONNECTED",
      milliseconds: CONNECT_TIMEOUT + CONNECT_TIMEOUT_BUFFER,
      action,
      failure: "CONNECT_FAILED",
    });
    yield* put(deviceConnected(device, BLE));
    if (thisDevice.info.platform === "android") yield* call(pause, POST_CONNECT_DELAY);
    yield* discoverServices(device, events);
    return true as const;
  });
}

/**
 * Makes the service's UUID required, which `send` has checked before it calls `write`.
 */
type Place = CharacteristicDefinition & { readonly serviceUuid: string };

/**
 * Asks for packets as large as the message has characters, up to the limit: 300 characters ask for
 * 300, and 600 ask for 512.
 */
function* setMtu(device: ManagedDevice, events: BleEvents, size: number): SagaGenerator<void> {
  ble.setMtu({ deviceUuid: uuidOf(device), size: Math.min(size, MAX_MTU_SIZE) });
  yield* expectAnswer(device, events, {
    answer: "BLE_SET_MTU",
    milliseconds: MTU_TIMEOUT,
    action: ACTION_NAMES.WRITE,
    failure: "WRITE_FAILED",
  });
}

/**
 * Turns on notifications, through which the device sends its answers. `write` does this before it
 * writes, or an answer could come while nobody is told of it.
 */
function* subscribeToCharacteristic(
  device: ManagedDevice,
  events: BleEvents,
  serviceUuid: string,
  characteristicUuid: string,
): SagaGenerator<void> {
  ble.setCharacteristicNotification({
    deviceUuid: uuidOf(device),
    serviceUuid,
    characteristicUuid,
    enable: 1,
  });
  yield* expectAnswer(device, events, {
    answer: "BLE_SET_CHARACTERISTIC_NOTIFY",
    milliseconds: SET_CHARACTERISTIC_TIMEOUT,
    action: ACTION_NAMES.SUBSCRIBE,
    failure: "WRITE_FAILED",
  });
}

/**
 * Writes one value and waits for the confirmation. A failed or cancelled write ends the
 * connection, so that no remainder of the value can mix with the next attempt.
 */
function* writeValue(
  device: ManagedDevice,
  events: BleEvents,
  value: Parameters<typeof ble.writeCharacteristic>[0],
): SagaGenerator<void> {
  // Drops the rest of a value that took too long, since it will be sent again.
  const dropRest = () => ble.disconnectFromDevice({ deviceUuid: value.deviceUuid });
  ble.writeCharacteristic(value);
  try {
    const { err } = yield* effectResult(() =>
      expectAnswer(device, events, {
        answer: "BLE_WRITE_CHARACTERISTIC",
        milliseconds: WRITE_TIMEOUT,
        action: ACTION_NAMES.WRITE,
        failure: "WRITE_FAILED",
      }),
    );
    if (!err) return;
    dropRest();
    // Waits two seconds after disconnecting before the error goes on, so that a caller who tries
    // again does not do so at once.
    yield* call(pause, POST_WRITE_FAILURE_DELAY);
    throw err;
  } finally {
    // Cancelling skips the code after the wait above, so the connection has to be dropped here as
    // well.
    if (yield* cancelled()) dropRest();
  }
}

/** Joins packets until there is a pause. A packet has 20 bytes at first, while a printer's status alone has 82. */
function* readAnswer(device: ManagedDevice, answers: BleEvents): SagaGenerator<string> {
  // The first packet may take 500 ms and later ones 100 ms each. A status of 82 bytes in packets
  // of 20 arrives as four full ones and one of 2, and the sixth wait runs out and ends the answer.
  let answer = "";
  for (;;) {
    const { err, res } = yield* effectResult(() =>
      expectAnswer(device, answers, {
        answer: "BLE_READ_CHARACTERISTIC",
        milliseconds: answer ? PAUSE_BETWEEN_PACKETS : SUBSCRIBED_MESSAGE_TIMEOUT,
        action: ACTION_NAMES.WRITE,
        failure: "WRITE_FAILED",
      }),
    );
    // Silence is an error if nothing has come yet, but marks the end once there is some text.
    if (!res && !answer) throw err;
    if (!res) return answer;
    // An empty packet adds nothing, so if it is the first, the next wait is still the long one.
    answer += res.payload.value ?? "";
  }
}

/**
 * Prepares the connection, then writes. The packet size and the subscription come first because
 * both must be settled when the value goes out.
 */
function* write(
  device: ManagedDevice,
  events: BleEvents,
  { body: value, format, waitForRead }: DeviceMessage,
  { serviceUuid, subscribeCharacteristicUuid }: Place,
  characteristicUuid: string,
): SagaGenerator<MessageResult> {
  if (value.length > MTU_DEFAULT) yield* setMtu(device, events, value.length);
  if (subscribeCharacteristicUuid)
    yield* subscribeToCharacteristic(device, events, serviceUuid, subscribeCharacteristicUuid);
  const place = { deviceUuid: uuidOf(device), serviceUuid, characteristicUuid };
  // Listens before it writes: the device may answer before the system says that all was written.
  return yield* withEvents(device, function* (answers) {
    // The confirmation of the write is awaited on `events` and the device's answer on `answers`,
    // so waiting for the one does not use up the other.
    yield* writeValue(device, events, { ...place, behavior: "WRITE", value, format });
    // Without `waitForRead` the result has no data, which means that the value was written, not
    // that the device answered.
    return { data: waitForRead ? [yield* readAnswer(device, answers)] : [], iface: BLE };
  });
}

function* read(
  device: ManagedDevice,
  events: BleEvents,
  serviceUuid: string,
  characteristicUuid: string,
): SagaGenerator<MessageResult> {
  ble.readCharacteristic({ deviceUuid: uuidOf(device), serviceUuid, characteristicUuid });
  const { payload } = yield* expectAnswer(device, events, {
    answer: "BLE_READ_CHARACTERISTIC",
    milliseconds: RECEIVE_MESSAGE_TIMEOUT,
    action: ACTION_NAMES.READ,
    failure: "READ_FAILED",
  });
  // A missing value becomes an empty text, so a read gives exactly one piece of data.
  return { data: [payload.value ?? ""], iface: BLE };
}

/** Sends nothing where the kind of device has no characteristic for the message. */
export function* send(
  device: ManagedDevice,
  message: DeviceMessage,
): SagaGenerator<MessageResult | undefined> {
  const { characteristics } = getDeviceType(device)?.ble ?? {};
  // A message without a code is looked up under the empty text. The probe's ping is such a
  // message: it finds no entry and is not sent.
  const place = characteristics?.[message.code ?? ""];
  const { serviceUuid, writeCharacteristicUuid, readCharacteristicUuid } = place ?? {};
  if (!place || !serviceUuid) return undefined;
  return yield* withEvents(device, function* (events) {
    // Writing goes before reading if an entry has characteristics for both. An entry with neither
    // gives undefined.
    if (writeCharacteristicUuid)
      return yield* write(device, events, message, { ...place, serviceUuid }, writeCharacteristicUuid);
    return readCharacteristicUuid
      ? yield* read(device, events, serviceUuid, readCharacteristicUuid)
      : undefined;
  });
}

/** Connects and asks a question. Where the device type has none, connecting is enough. */
export function* ping(
  device: ManagedDevice,
  messages: readonly DeviceMessage[],
  milliseconds: number,
): SagaGenerator<void> {
  yield* connect(device, messages, milliseconds);
  // Asks for an answer even if the message does not, since a finished write alone would not show
  // that the device responds. Errors go on to the caller, and one stops the remaining messages.
  for (const message of messages) yield* send(device, { ...message, waitForRead: true });
}

/**
 * Asks the platform to disconnect and waits up to two seconds. `effectResult` catches a failure or
 * silence, so that wait cannot make disconnecting fail. The store is not changed here.
 */
export const disconnect = (device: ManagedDevice): SagaGenerator<unknown> =>
  withEvents(device, function* (events) {
    ble.disconnectFromDevice({ deviceUuid: uuidOf(device) });
    yield* effectResult(() =>
      expectAnswer(device, events, {
        answer: "BLE_DISCONNECTED",
        milliseconds: MTU_TIMEOUT,
        action: ACTION_NAMES.DISCONNECT,
        failure: "CONNECT_FAILED",
      }),
    );
  });

/** Bonds with the device, since some printers talk with no others. iPhones do it by themselves. */
export function* bondDevice(device: ManagedDevice): SagaGenerator<void> {
  if (thisDevice.info.platform === "ios") return;
  const { name: deviceName, bleDeviceUuid: deviceUuid } = device;
  const action = ACTION_NAMES.PAIR;
  // Checked after the return for iPhones, so a missing UUID is no error there.
  if (!deviceUuid) throw new ErrorCode(BLEErrors.CODES.CONNECT_FAILED, { action, deviceName });
  yield* withEvents(device, function* (events) {
    ble.bondDevice({ deviceUuid });
    yield* expectAnswer(device, events, {
      answer: "BLE_BOND_SUCCESS",
      milliseconds: MTU_TIMEOUT,
      action,
      failure: "CONNECT_FAILED",
    });
  });
}
