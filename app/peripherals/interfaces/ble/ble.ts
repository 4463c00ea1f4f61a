/*
 * Connects the device manager to the Bluetooth LE adapter: it starts the adapter, searches for
 * devices and follows the adapter as it goes on and off. Platform events come in through
 * subscriptions and are turned into channels that sagas take from, or into actions for the store.
 * `init` waits for the first state of the adapter, and `listenBleEvents` handles changes through
 * `updateInterface`. Classic Bluetooth depends on the same adapter, so its state is set here as
 * well. Messages to a single device are left to the exchange module.
 */
import { buffers, channel, eventChannel } from "redux-saga";
import { call, put, type SagaGenerator, select, take, takeEvery } from "typed-redux-saga";
import { bluetooth } from "../../../platform/bluetooth";
import {
  BLE_DEVICE_DISCOVER,
  BLE_GLOBAL,
  type BleEventType,
  type BlePayload,
  bleChannelOf,
  bluetoothLowEnergy,
} from "../../../platform/bluetoothLowEnergy";
import { STATUS } from "../../deviceManager/constants";
import type { DeviceDescription } from "../../deviceManager/devices";
import {
  deviceDiscovered,
  discoveryEnded,
  type DiscoveryEvent,
  discoveryStarted,
} from "../../deviceManager/discoveryEvents";
import type { DeviceInterface } from "../../deviceManager/interfaces";
import { deviceTypes } from "../../deviceTypes/deviceTypes";
import { DEVICE_TYPES } from "../../deviceTypes/names";
import { ErrorCode } from "../../errors/ErrorCode";
import { BLEErrors, BTErrors } from "../../errors/groups";
import { INTERFACE_TYPES } from "../../interfaceTypes";
import { deviceDisconnected, initInterfaceFailed, initInterfaceFinished } from "../../state/deviceManager";
import { allInterfacesStatus, devicesByTypeId } from "../../state/devices";
import { describeByName } from "../../zebra/serials";
import { connect, disconnect, ping, send } from "./exchange";

const { BLE, BT } = INTERFACE_TYPES;

type BLEDevice = "ZEBRA" | "TESTO";

/** The services by which devices of these kinds are found. */
const combinedAdvertisementUuids = (kinds: readonly BLEDevice[] = ["ZEBRA"]): readonly string[] =>
  kinds.flatMap((kind) => deviceTypes[kind]?.ble?.advertisementUuids ?? []);

/**
 * The fields from `describeByName` are spread last, so they win over equal ones above.
 */
const deviceAdapter = ({ deviceUuid, connected, advertisement, name }: BlePayload): DeviceDescription => ({
  bleDeviceUuid: deviceUuid,
  connected: connected ? [BLE] : [],
  advertisementUuids: advertisement?.serviceUUIDs,
  ...describeByName(name),
});

/** Reports the adapter's states. Events about the system's location setting are left out. */
const listenToAdapter = () =>
  eventChannel<BleEventType>((emit) =>
    bluetoothLowEnergy.subscribe(BLE_GLOBAL, ({ type }) => type !== "BLE_LOCATION_UNAVAILABLE" && emit(type)),
  );

/**
 * States without an entry are reported as UNAVAILABLE by `init`.
 */
const FAILURES: Readonly<Partial<Record<BleEventType, keyof typeof BLEErrors.CODES>>> = {
  BLE_POWERED_OFF: "POWERED_OFF",
  BLE_PERMISSION_DENIED: "PERMISSION_DENIED",
  BLE_UNSUPPORTED: "UNSUPPORTED",
};

function* init(): SagaGenerator<void> {
  // Subscribes before `init` is called, since a state reported earlier than that would go unseen.
  const states = listenToAdapter();
  try {
    bluetoothLowEnergy.init();
    // The first state decides. If it is anything but powered on, the start fails with an error.
    const state = yield* take(states);
    if (state !== "BLE_POWERED_ON") throw new ErrorCode(BLEErrors.CODES[FAILURES[state] ?? "UNAVAILABLE"]);
  } finally {
    // Closing the channel also ends its subscription, whether the start succeeded, failed or was
    // cancelled.
    states.close();
  }
}

const startDiscovery = (timeout: number) =>
  call(() => {
    // The buffer grows as needed, so devices found faster than the saga takes them are kept.
    const events = channel<DiscoveryEvent>(buffers.expanding());
    const stop = bluetoothLowEnergy.subscribe(BLE_DEVICE_DISCOVER, ({ type, payload }) => {
      if (type === "BLE_DISCOVERY_STARTED") events.put(discoveryStarted());
      else if (type === "BLE_FOUND") events.put(deviceDiscovered(deviceAdapter(payload)));
      else if (type === "BLE_DISCOVERY_FINISHED") {
        stop();
        // The end has to be put before the channel closes, as a closed channel ignores further
        // events. Those already in the buffer can still be taken.
        events.put(discoveryEnded());
        events.close();
      }
    });
    // Starts the search after subscribing, so its first event is not missed. No kinds are given,
    // so it looks for Zebra's services.
    bluetoothLowEnergy.discoverDevices({ timeout, advertisementUuids: combinedAdvertisementUuids() });
    return events;
  });

/** Sets the state of both kinds of Bluetooth, which share one adapter. */
export function* updateInterface(isOn: boolean): SagaGenerator<void> {
  const keys = bluetooth.isSupported ? [BLE, BT] : [BLE];
  const statuses = yield* select(allInterfacesStatus);
  // Compares whether each interface counts as available with the adapter's state. If both are
  // already UNAVAILABLE and the adapter is off, nothing is dispatched; if one of them differs,
  // both are set again.
  const isKnown = keys.every((key) => (statuses[key] !== STATUS.UNAVAILABLE) === isOn);
  if (isKnown) return;
  if (isOn) {
    for (const key of keys) yield* put(initInterfaceFinished(key));
    return;
  }
  yield* put(initInterfaceFailed(BLE, [new ErrorCode(BLEErrors.CODES.POWERED_OFF)]));
  yield* put(initInterfaceFailed(BT, [new ErrorCode(BTErrors.CODES.POWER_OFF)]));
  // Without this, printers would still count as connected, and a later `connect` would return
  // early without reaching them.
  for (const device of yield* select(devicesByTypeId, DEVICE_TYPES.ZEBRA))
    yield* put(deviceDisconnected(device, [BT, BLE]));
}

function* listenBleEvents(): SagaGenerator<void> {
  yield* takeEvery(listenToAdapter(), function* (state) {
    if (state === "BLE_POWERED_ON" || state === "BLE_POWERED_OFF")
      yield* updateInterface(state === "BLE_POWERED_ON");
  });
}

/** Devices that talk over Bluetooth LE. */
export const ble: DeviceInterface = {
  hooks: { init, startDiscovery, connect, send, ping, disconnect },
  listen: listenBleEvents,
  // Hands the result of `subscribe` to the caller, who can end the listening with it.
  onDisconnected: ({ bleDeviceUuid = "" }, listener) =>
    bluetoothLowEnergy.subscribe(bleChannelOf(bleDeviceUuid), ({ type }) => {
      if (type === "BLE_DISCONNECTED") listener();
    }),
};
