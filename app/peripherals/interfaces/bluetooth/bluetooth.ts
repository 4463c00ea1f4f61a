/*
 * Carries messages to devices over classic Bluetooth by putting the platform's adapter behind the
 * hooks of a device interface. The hooks name a device to the platform by its Bluetooth id, and
 * ping is built from connect followed by send. Connecting and sending both run under a time limit
 * and come with a disconnect for the same device. Separately from the hooks, a listener follows
 * the adapter's state and the system's device list, and keeps the store in step with both. The
 * last list seen is the only state held here.
 */
import { buffers, channel, eventChannel } from "redux-saga";
import { call, put, type SagaGenerator, select, takeEvery } from "typed-redux-saga";
import { effectResult } from "../../../core/async/effectResult";
import { type AdapterState, bluetooth as platform, type BluetoothDevice } from "../../../platform/bluetooth";
import { hex } from "../../../platform/hex";
import { addDevice } from "../../deviceManager/addDevice";
import { ACTION_NAMES, TASK_TIMEOUT } from "../../deviceManager/constants";
import type { DeviceDescription, ManagedDevice } from "../../deviceManager/devices";
import {
  deviceDiscovered,
  discoveryEnded,
  type DiscoveryEvent,
  discoveryStarted,
} from "../../deviceManager/discoveryEvents";
import { inTime } from "../../deviceManager/effects";
import type { DeviceInterface } from "../../deviceManager/interfaces";
import { type DeviceMessage, type MessageResult, needsReceipt } from "../../deviceManager/messages";
import { getDeviceType, getTypeIds } from "../../deviceTypes/deviceTypes";
import { TESTO_PROBE_NAME_REGEX } from "../../deviceTypes/testo";
import { ErrorCode } from "../../errors/ErrorCode";
import { BTErrors, CoreErrors } from "../../errors/groups";
import { INTERFACE_TYPES } from "../../interfaceTypes";
import { removeInterface } from "../../state/deviceManager";
import { devicesWithIntersectingTypeIds } from "../../state/devices";
import { describeByName, ZebraPrinterConstant } from "../../zebra/serials";
import { updateInterface } from "../ble/ble";

const { BT } = INTERFACE_TYPES;

/** Milliseconds. */
const CONNECT_TIMEOUT_BUFFER = 500;

/** The names of printers and probes. Only on iPhones does every name count, and those have no classic Bluetooth. */
export const DISCOVERY_REGEX = `(?:${ZebraPrinterConstant.ZEBRA_PRINTER_NAME_REGEX.source})|(?:${TESTO_PROBE_NAME_REGEX})`;

/**
 * A running search counts as on too, or the interface would seem unavailable while it looks for
 * devices.
 */
const isOn = (state: AdapterState): boolean => state === "ON" || state === "SCANNING";

/**
 * Describes a device of the system's list. It counts as connected, since the connection opens with the first message.
 */
const deviceAdapter = ({ deviceUuid, name, isPaired }: BluetoothDevice): DeviceDescription => ({
  connected: [BT],
  btDeviceUuid: deviceUuid,
  ...describeByName(name),
  isPaired,
});

const uuidOf = ({ btDeviceUuid = "" }: ManagedDevice): string => btDeviceUuid;

/**
 * Returns nothing on success and throws otherwise. Support is checked first, so an adapter that
 * does not exist is never asked for its state.
 */
function* init(): SagaGenerator<void> {
  if (!platform.isSupported) throw new ErrorCode(BTErrors.CODES.UNAVAILABLE);
  const state = yield* call(() => platform.getAdapterState());
  if (!isOn(state)) throw new ErrorCode(BTErrors.CODES.POWER_OFF);
}

/**
 * Gives back the channel at once, while the search goes on behind it. A reader gets the start,
 * then the devices found, then the end.
 */
const startDiscovery = (milliseconds: number) =>
  call(() => {
    // The buffer grows, so events put before anybody takes them are kept.
    const events = channel<DiscoveryEvent>(buffers.expanding());
    // The end has to be put before the channel closes: a closed channel ignores what is put, but
    // still hands out what it has buffered.
    const end = () => {
      events.put(discoveryEnded());
      events.close();
    };
    events.put(discoveryStarted());
    const tell = (device: BluetoothDevice) => events.put(deviceDiscovered(deviceAdapter(device)));
    // A rejected search ends like a finished one, so the reader is not left waiting for an end
    // that never comes.
    void platform.discover(milliseconds, DISCOVERY_REGEX, tell).then(end, end);
    return events;
  });

function* connect(
  device: ManagedDevice,
  _messages: readonly DeviceMessage[],
  milliseconds: number,
): SagaGenerator<true> {
  // The outer limit lies 500 ms behind the one asked for: 5000 gives 5500. A missing outcome and
  // one with an error both become CONNECT_FAILED.
  const outcome = yield* inTime(
    milliseconds + CONNECT_TIMEOUT_BUFFER,
    () => platform.connect(uuidOf(device)),
    () => platform.disconnect(uuidOf(device)),
  );
  if (!outcome || outcome.err)
    throw new ErrorCode(BTErrors.CODES.CONNECT_FAILED, {
      action: ACTION_NAMES.CONNECT,
      deviceName: device.name,
    });
  return true;
}

function* send(device: ManagedDevice, message: DeviceMessage): SagaGenerator<MessageResult> {
  // The return type never lets callers write "return fail(...)", after which TypeScript knows that
  // the checked values exist.
  const fail = (code: string, error?: unknown): never => {
    const action = ACTION_NAMES.SEND;
    throw new ErrorCode(code, { action, deviceName: device.name, "%error": error });
  };
  const { protocol, messageBody } = getDeviceType(device)?.bluetooth ?? {};
  // No device type says how to talk to this device.
  if (!protocol || !messageBody) return fail(BTErrors.CODES.SEND_FAILED);
  const isLabel = needsReceipt(message);
  // Building the bytes inside the async function turns an exception from messageBody into a
  // rejection, just like a failed exchange.
  const exchange = async () => {
    const bytes = new TextEncoder().encode(messageBody(message));
    const answer = await platform.exchange(uuidOf(device), protocol, bytes);
    // Only a message that needs a receipt fails on an empty answer. For others, zero bytes are a
    // valid result.
    if (isLabel && answer.length === 0) throw new Error("The printer says nothing");
    return answer;
  };
  const { err, res } =
    (yield* inTime(TASK_TIMEOUT, exchange, () => platform.disconnect(uuidOf(device)))) ?? {};
  // An empty byte array is truthy, so this catches only a missing answer. A label gets its own
  // code, because it may have been printed although nothing confirmed it.
  if (!res) return fail(isLabel ? CoreErrors.CODES.NOT_CONFIRMED : BTErrors.CODES.SEND_FAILED, err);
  if (!message.waitForRead) return { iface: BT };
  // The whole answer becomes one hex string. No bytes give an empty list, which ping takes as
  // silence.
  return { data: res.length > 0 ? [hex(res)] : [], iface: BT };
}

/** The device has to answer, unless its kind never does. */
function* ping(
  device: ManagedDevice,
  messages: readonly DeviceMessage[],
  milliseconds: number,
): SagaGenerator<void> {
  // The kind's usual ping is used only when the caller brings no messages. With neither, the loop
  // is empty and a successful connection is enough.
  const { ping: usual } = getDeviceType(device) ?? {};
  yield* connect(device, messages, milliseconds);
  for (const message of messages.length === 0 && usual ? [usual] : messages) {
    const { data = [] } = yield* send(device, message);
    if (message.waitForRead && data.length === 0)
      throw new ErrorCode(BTErrors.CODES.DEVICE_NOT_CONNECTED, { deviceName: device.name });
  }
}

function* pair(device: ManagedDevice): SagaGenerator<void> {
  const { err } = yield* effectResult(() => call(() => platform.pair(uuidOf(device))));
  if (err)
    throw new ErrorCode(BTErrors.CODES.PAIR_FAILED, { action: ACTION_NAMES.PAIR, deviceName: device.name });
}

/** Marks the devices on the system's list as connected over Bluetooth, and all others as not connected. */
function* handleDevicesChanged(
  before: readonly BluetoothDevice[],
  now: readonly BluetoothDevice[],
): SagaGenerator<void> {
  for (const device of now) yield* addDevice(deviceAdapter(device), [BT]);
  // Compares ids and not names, so a renamed device is not taken for one that left.
  const gone = before.filter(({ deviceUuid }) => !now.some((device) => device.deviceUuid === deviceUuid));
  for (const device of gone) {
    // The store may know the device through another interface as well, so it is looked up by its
    // type ids and loses only BT.
    const [known] = yield* select(devicesWithIntersectingTypeIds, getTypeIds(deviceAdapter(device)));
    if (known) yield* put(removeInterface(known.id, BT));
  }
}

function* listenBtEvents(): SagaGenerator<void> {
  if (!platform.isSupported) return;
  const states = eventChannel<AdapterState>((emit) => platform.onAdapterState(emit));
  yield* takeEvery(states, (state) => updateInterface(isOn(state)));

  let before: readonly BluetoothDevice[] = [];
  // The new list is remembered before the first yield. A list that arrives during the handling is
  // then compared with this one and not with an older one.
  const follow = function* (now: readonly BluetoothDevice[]) {
    const last = before;
    before = now;
    yield* handleDevicesChanged(last, now);
  };
  // Subscribes before asking for the current list, so a change in between is not missed. The first
  // comparison is with an empty list, where nothing can be gone.
  const lists = eventChannel<readonly BluetoothDevice[]>((emit) => platform.onDevices(emit));
  yield* takeEvery(lists, follow);
  yield* follow(yield* call(() => platform.getDevices()));
}

/** Devices that talk over classic Bluetooth. */
export const bluetooth: DeviceInterface = {
  hooks: {
    init,
    startDiscovery,
    connect,
    send,
    ping,
    disconnect: (device) => call(() => platform.disconnect(uuidOf(device))),
    pair,
  },
  listen: listenBtEvents,
};
