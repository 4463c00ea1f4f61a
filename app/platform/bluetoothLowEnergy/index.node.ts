/*
 * Keeps simulated Bluetooth devices in memory and serves them to the central as a driver. The test
 * handle and the driver share the module's state: what a test adds to `near` or switches is what
 * searches, connections and reads then see. Values and disconnections travel back through
 * `events`, which is undefined until `start` has run, so whatever happens earlier is told to
 * nobody.
 */
import { createListeners } from "../listeners";
import { createCentral } from "./central";
import { type DriverEvents, type FoundDevice, onlyWith, type Place, UnknownDevice } from "./driver";
import type { BleAdapterState, BleAdvertisement } from "./types";
import { longUuid } from "./uuids";

export * from "./types";

/**
 * Each member may be absent: a read then gives undefined, and a write drops its bytes without an
 * error.
 */
interface Characteristic {
  readonly read?: () => Uint8Array;
  readonly write?: (bytes: Uint8Array) => unknown;
  readonly subscribe?: () => void;
}

/** A device that a test has brought near. Ids may be short. */
interface Peripheral {
  readonly name: string;
  readonly advertises?: readonly string[];
  readonly serviceData?: BleAdvertisement["serviceData"];
  /** By service and characteristic. */
  readonly services: Readonly<Record<string, Readonly<Record<string, Characteristic>>>>;
}

interface Near extends Omit<Peripheral, "services"> {
  readonly deviceUuid: string;
  readonly services: ReadonlyMap<string, ReadonlyMap<string, Characteristic>>;
  /**
   * Long characteristic ids, without their service. Emptied when the connection ends, so a new
   * connection starts without subscriptions.
   */
  readonly subscribed: Set<string>;
  isConnected: boolean;
}

/**
 * Makes the keys long, since look-ups compare whole ids: "180a" becomes
 * "0000180a-0000-1000-8000-00805f9b34fb". If a record holds both forms of one id, the later entry
 * wins.
 */
const withLongIds = <Value>(record: Readonly<Record<string, Value>>): Map<string, Value> =>
  new Map(Object.entries(record).map(([id, value]) => [longUuid(id), value]));

const near = new Map<string, Near>();
const arrivals = createListeners<FoundDevice>();
let state: BleAdapterState = "BLE_POWERED_ON";
let isLocationOff = false;
let events: DriverEvents | undefined;

const describe = ({
  deviceUuid,
  name,
  advertises = [],
  serviceData = {},
  isConnected,
}: Near): FoundDevice => ({
  deviceUuid,
  name,
  advertisement: { serviceUUIDs: advertises.map(longUuid), serviceData },
  connected: isConnected,
});

/**
 * While the adapter is not on, even a device that was added counts as unknown, so requests that
 * come through here fail alike in both cases.
 */
const find = (deviceUuid: string): Near => {
  const device = near.get(deviceUuid);
  if (!device || state !== "BLE_POWERED_ON") throw new UnknownDevice("It is not here");
  return device;
};

const findCharacteristic = ({ deviceUuid, serviceUuid, characteristicUuid }: Place): Characteristic => {
  const device = find(deviceUuid);
  const characteristic = device.services.get(serviceUuid)?.get(characteristicUuid);
  if (!device.isConnected || !characteristic) throw new Error("It has no such characteristic");
  return characteristic;
};

/**
 * The check and the early change of the flag let one connection end only once, however many causes
 * come together. Listeners already see the device as unconnected.
 */
const endConnection = (device: Near, reason?: string): void => {
  if (!device.isConnected) return;
  device.isConnected = false;
  device.subscribed.clear();
  events?.onDisconnected(device.deviceUuid, reason);
};

export const bluetoothLowEnergy = createCentral({
  start: (given) => void (events = given),
  getAdapterState: async () => state,
  isLocationOff: async () => isLocationOff,
  getKnownDevices: async () => [...near.values()].map(describe),
  // Devices that are near already are reported before the search waits for arrivals. Connected
  // ones are left out because they do not advertise.
  async scan(services, onFound) {
    const report = onlyWith(services, onFound);
    for (const device of near.values()) if (!device.isConnected) report(describe(device));
    return arrivals.add(report);
  },
  async connect(deviceUuid) {
    find(deviceUuid).isConnected = true;
  },
  disconnect: async (deviceUuid) => endConnection(find(deviceUuid)),
  getServices: async (deviceUuid) => [...find(deviceUuid).services.keys()],
  getCharacteristics: async (deviceUuid, serviceUuid) => [
    ...(find(deviceUuid).services.get(serviceUuid)?.keys() ?? []),
  ],
  read: async (place) => findCharacteristic(place).read?.(),
  packetSize: 20,
  async write(place, bytes) {
    await findCharacteristic(place).write?.(bytes);
  },
  // The subscription is noted before `subscribe` runs, so a value that the test sends from within
  // that callback already gets through.
  async notify(place, isOn) {
    const characteristic = findCharacteristic(place);
    const { subscribed } = find(place.deviceUuid);
    subscribed[isOn ? "add" : "delete"](place.characteristicUuid);
    if (isOn) characteristic.subscribe?.();
  },
  // Three bytes of each packet are not free for the value: a size of 247 gives 244.
  setMtu: async (_deviceUuid, size) => size - 3,
});

/** What is near, and the switch of the adapter. */
export const testBluetoothLowEnergy = {
  // The state changes first, so a listener that reacts to a disconnection by connecting again
  // fails. Devices stay in `near` and can be found once the adapter is on again.
  set(next: BleAdapterState): void {
    state = next;
    if (next !== "BLE_POWERED_ON") for (const device of near.values()) endConnection(device);
    events?.onAdapterState(next);
  },
  /** Reports no event, as on Android. */
  switchLocation(isOn: boolean): void {
    isLocationOff = !isOn;
  },
  add(deviceUuid: string, { services, ...peripheral }: Peripheral) {
    const device: Near = {
      ...peripheral,
      deviceUuid,
      services: new Map(
        [...withLongIds(services)].map(([id, characteristics]) => [id, withLongIds(characteristics)]),
      ),
      subscribed: new Set(),
      isConnected: false,
    };
    near.set(deviceUuid, device);
    arrivals.tell(describe(device));
    return {
      /** The device tells a new value, if somebody wants to know. */
      notify(service: string, characteristic: string, bytes: Uint8Array): void {
        const place = {
          deviceUuid,
          serviceUuid: longUuid(service),
          characteristicUuid: longUuid(characteristic),
        };
        if (device.subscribed.has(place.characteristicUuid)) events?.onValue(place, bytes);
      },
      /** Out of reach; it can come back. */
      loseConnection: (): void => endConnection(device, "The device is out of reach"),
      // Deleted before the event goes out, so that a listener cannot connect again. After
      // `loseConnection` it could, as the device is still in `near`.
      remove(): void {
        near.delete(deviceUuid);
        endConnection(device, "The device is out of reach");
      },
    };
  },
};
