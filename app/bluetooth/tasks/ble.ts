/*
 * Keeps three kinds of event streams from the Bluetooth platform to the store: one for the
 * adapter, one for a search, and one for each device. Requests about services and characteristics
 * go straight to the platform, and their answers return through the device's stream, which
 * therefore has to be open before the device is asked to connect. `bleRootSaga` sets up all
 * watchers. Each stream buffers without limit and is closed in a `finally`, so its subscription
 * ends with its task, even when that is cancelled.
 */
import { buffers, type EventChannel, eventChannel } from "redux-saga";
import {
  actionChannel,
  cancel,
  fork,
  put,
  type SagaGenerator,
  select,
  take,
  takeEvery,
  takeLatest,
} from "typed-redux-saga";
import { requestPermission } from "../../device/tasks/permissions";
import {
  BLE_DEVICE_DISCOVER,
  BLE_GLOBAL,
  type BleEvent,
  bleChannelOf,
  bluetoothLowEnergy,
} from "../../platform/bluetoothLowEnergy";
import {
  cancelDeviceDiscovery,
  connectToDevice,
  deviceTaskEnded,
  disconnectFromDevice,
  discoverCharacteristics,
  discoverDevices,
  discoverServices,
  END_EVENTS,
  initializeBle,
  readCharacteristic,
  resetLocationStatus,
  selectBleStatus,
  selectDevices,
  setCharacteristicNotification,
  setMtuSize,
  writeCharacteristic,
} from "../state/ble";

// Turns requests in the store into calls of the platform, and events of the platform into actions.

const createBleEventChannel = (name: string): EventChannel<BleEvent> =>
  eventChannel((emit) => bluetoothLowEnergy.subscribe(name, emit), buffers.expanding());

function* bleGlobalEventSaga(events: EventChannel<BleEvent>): SagaGenerator<void> {
  try {
    for (;;) {
      const event = yield* take(events);
      // Android finds no devices without the permission to know its location.
      if (event.type === "BLE_PERMISSION_DENIED" && (yield* requestPermission("LOCATION")))
        bluetoothLowEnergy.init();
      else yield* put(event);
    }
  } finally {
    events.close();
  }
}

function* bleInitSaga(): SagaGenerator<void> {
  // Subscribes before `init` is called, so that no event of the start is missed. The fork belongs
  // to this saga, so with `takeLatest` the next `initializeBle` cancels it and events don't arrive
  // twice.
  yield* fork(bleGlobalEventSaga, createBleEventChannel(BLE_GLOBAL));
  yield* put(resetLocationStatus());
  bluetoothLowEnergy.init();
}

function* bleDeviceDiscoveryEventSaga(events: EventChannel<BleEvent>): SagaGenerator<void> {
  try {
    for (;;) yield* put(yield* take(events));
  } finally {
    events.close();
  }
}

/**
 * Errors are among them, since a search that was refused must also stop the forwarding.
 */
const ENDS_OF_DISCOVERY = [
  "BLE_DISCOVERY_FINISHED",
  "BLE_MISSING_PARAMETER",
  "BLE_INVALID_PARAMETER",
  "BLE_UNINITIALIZED",
  cancelDeviceDiscovery.type,
];

function* bleDiscoverDevicesSaga({ payload }: ReturnType<typeof discoverDevices>): SagaGenerator<void> {
  // Has to listen before the next call, which asks for devices that are already known.
  const forwarding = yield* fork(bleDeviceDiscoveryEventSaga, createBleEventChannel(BLE_DEVICE_DISCOVER));
  bluetoothLowEnergy.getDiscoveredDevices();
  bluetoothLowEnergy.discoverDevices(payload);
  const end = yield* take(ENDS_OF_DISCOVERY);
  if (end.type === cancelDeviceDiscovery.type) {
    bluetoothLowEnergy.cancelDiscovery();
    // Forwarding goes on until the platform confirms the end, so devices reported in the meantime
    // still reach the store.
    yield* take("BLE_DISCOVERY_FINISHED");
  }
  // The forwarding loop has no end of its own and would keep this saga running.
  yield* cancel(forwarding);
}

/**
 * Forwards a device's events from the request to connect until the connection ends. `onEnd` is called before any saga
 * hears of the end, so that a saga which connects again at once gets events too.
 */
function* bleDeviceSpecificEventSaga(deviceUuid: string, onEnd: () => unknown): SagaGenerator<void> {
  let isOver = false;
  const events = eventChannel<BleEvent>(
    (emit) =>
      bluetoothLowEnergy.subscribe(bleChannelOf(deviceUuid), (event) => {
        // The subscription lasts until the channel is closed. Without this check the end of a
        // later connection could call `onEnd` again and strike out the newer listener.
        if (isOver) return;
        isOver = END_EVENTS.includes(event.type);
        if (isOver) onEnd();
        emit(event);
      }),
    buffers.expanding(),
  );
  try {
    for (;;) {
      const { type, payload } = yield* take(events);
      // `deviceUuid` comes last so that it wins over the payload's own, since waiting steps match
      // answers by it.
      yield* put({ type, payload: { ...payload, deviceUuid } });
      // Leaves only after the put, so the end itself reaches the store too.
      if (END_EVENTS.includes(type)) break;
    }
  } finally {
    events.close();
  }
  // Reached after a regular end only. A cancelled task stops after the `finally`.
  yield* put(deviceTaskEnded(deviceUuid));
}

function* bleDeviceConnectionsSaga(): SagaGenerator<void> {
  // Queues requests from here on, so one that is put while another is handled is neither lost nor
  // overtaken.
  const requests = yield* actionChannel<ReturnType<typeof connectToDevice | typeof disconnectFromDevice>>(
    [connectToDevice.type, disconnectFromDevice.type],
    buffers.expanding(1),
  );
  // Devices with a running listener. Another request to connect, as in a series of attempts, must
  // not add a second one, or each event would be put twice.
  const heard = new Set<string>();
  function* listen(deviceUuid: string): SagaGenerator<void> {
    if (heard.has(deviceUuid)) return;
    heard.add(deviceUuid);
    yield* fork(bleDeviceSpecificEventSaga, deviceUuid, () => heard.delete(deviceUuid));
  }
  // Devices that were connected when this task failed.
  for (const { deviceUuid, status } of Object.values(yield* select(selectDevices)))
    if (status === "BLE_CONNECTED") yield* listen(deviceUuid);
  try {
    for (;;) {
      const request = yield* take(requests);
      if (connectToDevice.match(request)) {
        // Comes before the call, or a quick answer could be missed.
        yield* listen(request.payload.deviceUuid);
        bluetoothLowEnergy.connectToDevice(request.payload);
      } else bluetoothLowEnergy.disconnectFromDevice(request.payload);
    }
  } finally {
    requests.close();
  }
}

/** Handles all requests. After a failure it begins anew, and continues with what was connected. */
export function* bleRootSaga(): SagaGenerator<void> {
  yield* takeLatest(initializeBle, bleInitSaga);
  // After a restart the store may still hold a status while the old subscription is gone. The
  // watcher above must already run to hear this action.
  if ((yield* select(selectBleStatus)) !== "BLE_UNINITIALIZED") yield* put(initializeBle());
  // A new search cancels the saga of the one before, and its forwarding with it.
  yield* takeLatest(discoverDevices, bleDiscoverDevicesSaga);
  yield* fork(bleDeviceConnectionsSaga);
  // `takeEvery` lets requests for several devices run side by side, where `takeLatest` would
  // cancel the earlier ones.
  yield* takeEvery(discoverServices, ({ payload }) => bluetoothLowEnergy.discoverServices(payload));
  yield* takeEvery(discoverCharacteristics, ({ payload }) =>
    bluetoothLowEnergy.discoverCharacteristics(payload),
  );
  yield* takeEvery(readCharacteristic, ({ payload }) => bluetoothLowEnergy.readCharacteristic(payload));
  yield* takeEvery(writeCharacteristic, ({ payload }) => bluetoothLowEnergy.writeCharacteristic(payload));
  yield* takeEvery(setCharacteristicNotification, ({ payload }) =>
    bluetoothLowEnergy.setCharacteristicNotification(payload),
  );
  yield* takeEvery(setMtuSize, ({ payload }) => bluetoothLowEnergy.setMtu(payload));
}
