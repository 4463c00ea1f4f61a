import { hasServicesEnabledAsync } from "expo-location";
import { Platform } from "react-native";
import BleManager, { BleState, ConnectionPriority, type Peripheral } from "react-native-ble-manager";
import { hex } from "../hex";
import { createListeners } from "../listeners";
import { permissions } from "../permissions";
import { createCentral } from "./central";
import type { FoundDevice } from "./driver";
import type { BleAdapterState } from "./types";
import { longUuid } from "./uuids";

export * from "./types";

const isAndroid = Platform.OS === "android";

const STATES: Readonly<Partial<Record<BleState, BleAdapterState>>> = {
  [BleState.On]: "BLE_POWERED_ON",
  [BleState.Off]: "BLE_POWERED_OFF",
  [BleState.TurningOff]: "BLE_POWERED_OFF",
  [BleState.Resetting]: "BLE_RESETTING",
  [BleState.Unsupported]: "BLE_UNSUPPORTED",
  [BleState.Unauthorized]: "BLE_UNAVAILABLE",
};

/** Reports the adapter's state, except while the system is still finding out whether Bluetooth can be used. */
const onSettledState = (listener: (state: BleAdapterState) => void) =>
  BleManager.onDidUpdateState(({ state }) => {
    const settled = STATES[state];
    if (settled) listener(settled);
  });

/** Waits for a final state. An iPhone has one a moment after the start, or when people have answered its question. */
const getSettledState = (): Promise<BleAdapterState> =>
  new Promise((resolve) => {
    const subscription = onSettledState((state) => {
      subscription.remove();
      resolve(state);
    });
    // Makes the library report the present state again.
    void BleManager.checkState();
  });

/** A second start would end the connections of the first. */
let started: Promise<void> | undefined;
const startOnce = (): Promise<void> =>
  (started ??= BleManager.start({ showAlert: false }).catch((error: unknown) => {
    started = undefined;
    throw error;
  }));

const LOCATION = "android.permission.ACCESS_FINE_LOCATION";
const BLUETOOTH = ["android.permission.BLUETOOTH_SCAN", "android.permission.BLUETOOTH_CONNECT"];

/**
 * Asks for Android's Bluetooth permissions if they are missing. Callers ask for the permission to know the location.
 */
async function findRefusal(): Promise<BleAdapterState | undefined> {
  if (!isAndroid) return undefined;
  for (const name of BLUETOOTH)
    if (!(await permissions.check(name)) && (await permissions.request(name)) !== "granted")
      return "BLE_UNAVAILABLE";
  return (await permissions.check(LOCATION)) ? undefined : "BLE_PERMISSION_DENIED";
}

/** Bytes that a packet needs for itself. */
const AROUND_PACKET = 3;
const SMALLEST_PACKET = 20;

const connected = new Set<string>();

const describe = ({ id, name, advertising }: Peripheral): FoundDevice => ({
  deviceUuid: id,
  name: name ?? advertising.localName ?? null,
  advertisement: {
    serviceUUIDs: (advertising.serviceUUIDs ?? []).map(longUuid),
    serviceData: Object.fromEntries(
      Object.entries(advertising.serviceData ?? {}).map(([service, { bytes }]) => [
        longUuid(service),
        hex(Uint8Array.from(bytes)),
      ]),
    ),
  },
  connected: connected.has(id),
});

const found = createListeners<FoundDevice>();
/** Numbers the searches. The library runs one at a time, so the end of an older one must not stop a newer one. */
let searches = 0;

export const bluetoothLowEnergy = createCentral({
  start({ onAdapterState, onValue, onDisconnected }) {
    onSettledState(onAdapterState);
    BleManager.onDiscoverPeripheral((device) => found.tell(describe(device)));
    BleManager.onDisconnectPeripheral(({ peripheral }) => {
      connected.delete(peripheral);
      onDisconnected(peripheral);
    });
    BleManager.onDidUpdateValueForCharacteristic(({ peripheral, service, characteristic, value }) =>
      onValue(
        {
          deviceUuid: peripheral,
          serviceUuid: longUuid(service),
          characteristicUuid: longUuid(characteristic),
        },
        Uint8Array.from(value),
      ),
    );
  },
  async getAdapterState() {
    const refusal = await findRefusal();
    if (refusal) return refusal;
    await startOnce();
    return getSettledState();
  },
  isLocationOff: isAndroid ? async () => !(await hasServicesEnabledAsync()) : undefined,
  getKnownDevices: async () => (await BleManager.getDiscoveredPeripherals()).map(describe),
  async scan(serviceUUIDs, onFound) {
    const stop = found.add(onFound);
    searches += 1;
    const search = searches;
    await BleManager.scan({ serviceUUIDs: [...serviceUUIDs] });
    return () => {
      stop();
      if (search === searches) void BleManager.stopScan().catch(() => {});
    };
  },
  async connect(deviceUuid) {
    await BleManager.connect(deviceUuid);
    connected.add(deviceUuid);
    // Asks Android for a faster connection, since a label takes some sixty packets.
    if (isAndroid)
      void BleManager.requestConnectionPriority(deviceUuid, ConnectionPriority.high).catch(() => {});
  },
  disconnect: (deviceUuid) => BleManager.disconnect(deviceUuid),
  async getServices(deviceUuid) {
    const { services = [] } = await BleManager.retrieveServices(deviceUuid);
    return services.map(({ uuid }) => longUuid(uuid));
  },
  async getCharacteristics(deviceUuid, serviceUuid) {
    const { characteristics = [] } = await BleManager.retrieveServices(deviceUuid);
    return characteristics
      .filter(({ service }) => longUuid(service) === serviceUuid)
      .map(({ characteristic }) => longUuid(characteristic));
  },
  read: async ({ deviceUuid, serviceUuid, characteristicUuid }) =>
    Uint8Array.from(await BleManager.read(deviceUuid, serviceUuid, characteristicUuid)),
  packetSize: SMALLEST_PACKET,
  async write({ deviceUuid, serviceUuid, characteristicUuid }, bytes, isConfirmed) {
    const write = isConfirmed ? "write" : "writeWithoutResponse";
    await BleManager[write](deviceUuid, serviceUuid, characteristicUuid, [...bytes], bytes.length);
  },
  notify: ({ deviceUuid, serviceUuid, characteristicUuid }, isOn) =>
    BleManager[isOn ? "startNotification" : "stopNotification"](deviceUuid, serviceUuid, characteristicUuid),
  // iPhones settle the size of packets by themselves.
  setMtu: async (deviceUuid, size) =>
    isAndroid
      ? (await BleManager.requestMTU(deviceUuid, size)) - AROUND_PACKET
      : BleManager.getMaximumWriteValueLengthForWithResponse(deviceUuid),
  bond: isAndroid ? (deviceUuid) => BleManager.createBond(deviceUuid) : undefined,
});
