import { buffers, type Channel, channel, eventChannel } from "redux-saga";
import { call, put, type SagaGenerator, select, spawn, takeEvery } from "typed-redux-saga";
import { effectResult } from "../../../core/async/effectResult";
import { pause } from "../../../core/async/pause";
import { usb, type UsbDescription, type UsbEvent } from "../../../platform/usb";
import { addDevice } from "../../deviceManager/addDevice";
import type { DeviceDescription, ManagedDevice } from "../../deviceManager/devices";
import {
  deviceDiscovered,
  discoveryEnded,
  type DiscoveryEvent,
  discoveryStarted,
} from "../../deviceManager/discoveryEvents";
import { getDeviceType, getTypeIds } from "../../deviceTypes/deviceTypes";
import { INTERFACE_TYPES } from "../../interfaceTypes";
import { deviceDisconnected, upsertUsbDevice } from "../../state/deviceManager";
import { deviceByUsbId } from "../../state/devices";
import { DISCOVERY_PING_TIMEOUT } from "./constants";
import { connect, send } from "./exchange";
import { usbEvents, UsbEventType } from "./usbEvents";

// Finds USB devices, and notices when people plug them in and out.

const { USB } = INTERFACE_TYPES;

const deviceAdapter = ({ id, connected, manufacturer, serial, permission }: UsbDescription) => ({
  connected: connected ? [USB] : [],
  manufacturer,
  serial,
  name: serial,
  usbDevice: { id },
  permission,
});

/** Makes a record of a device that the device manager doesn't know yet, so that it can be connected to and asked. */
const toDevice = (description: DeviceDescription): ManagedDevice => ({
  connected: [],
  ...description,
  id: "",
  typeIds: getTypeIds(description),
  interfaces: [USB],
});

/** Printers tell over USB what they are only when they are asked. */
function* askForDetails(device: ManagedDevice): SagaGenerator<DeviceDescription> {
  const { usb: ways, ping } = getDeviceType(device) ?? {};
  if (!ways || !ping) return {};
  const { res } = yield* effectResult(() => send(device, ping));
  return res?.data ? ways.parseData(res.data) : {};
}

/** Checks whether a device can be used, and gives nothing if not. The time limit begins when people have allowed it. */
function* examine(
  found: UsbDescription,
  { model }: DeviceDescription = {},
): SagaGenerator<DeviceDescription | undefined> {
  const { err } = yield* effectResult(() =>
    connect(toDevice(deviceAdapter(found)), [], DISCOVERY_PING_TIMEOUT),
  );
  if (err) return undefined;
  // Some systems tell the serial number only to whoever may use the device.
  const attached = yield* call(() => usb.getAttachedDevices());
  const record = deviceAdapter(attached.find(({ id }) => id === found.id) ?? found);
  // Only a new device is asked: this question waits for nothing, and would end up in the middle of a label that is being sent.
  return { ...record, ...(!model && (yield* askForDetails(toDevice(record)))) };
}

function* search(events: Channel<DiscoveryEvent>): SagaGenerator<void> {
  const { res: attached = [] } = yield* effectResult(() => call(() => usb.getAttachedDevices()));
  const all: DeviceDescription[] = [];
  for (const found of attached) {
    const device = yield* examine(found, yield* select(deviceByUsbId, found.id));
    if (device) events.put(deviceDiscovered(device));
    all.push(device ?? deviceAdapter(found));
  }
  events.put(discoveryEnded());
  events.close();
  // Waits a moment, since listeners look for the devices in the store.
  yield* call(pause, 0);
  for (const device of all) usbEvents.emitUsbEvent(UsbEventType.Discovered, device);
}

/** Reports all plugged-in devices. The search has no time limit, since people may take long to allow a device. */
export function* startDiscovery(): SagaGenerator<Channel<DiscoveryEvent>> {
  const events = channel<DiscoveryEvent>(buffers.expanding());
  events.put(discoveryStarted());
  yield* spawn(search, events);
  return events;
}

function* handleEvent({ type, device: described }: UsbEvent): SagaGenerator<void> {
  if (type === "DEVICE_ATTACHED") {
    const device = yield* examine(described);
    // The event is sent even for devices without a record, which are neither printers nor scales.
    if (device) usbEvents.emitUsbEvent(UsbEventType.Attached, (yield* addDevice(device, [USB])) ?? {});
    return;
  }
  const known = yield* select(deviceByUsbId, described.id);
  if (type === "DISCONNECTED") {
    if (known) yield* put(deviceDisconnected(known, [USB]));
    return;
  }
  // Clears the permission, so that nobody is asked for it when the device is gone.
  yield* put(upsertUsbDevice(described.id, { permission: null }));
  if (known) usbEvents.emitUsbEvent(UsbEventType.Detached, known);
}

export function* listenUsbEvents(): SagaGenerator<void> {
  const events = eventChannel<UsbEvent>((emit) => usb.subscribe(emit), buffers.expanding());
  yield* takeEvery(events, handleEvent);
}
