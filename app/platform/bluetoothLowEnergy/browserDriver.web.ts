import { createListeners } from "../listeners";
import {
  type BleDriver,
  type DriverEvents,
  type FoundDevice,
  onlyWith,
  type Place,
  UnknownDevice,
} from "./driver";
import { bluetoothKinds } from "./kinds";
import type { BleAdapterState, BluetoothKind } from "./types";
import { longUuid } from "./uuids";

/** Missing in some browsers. Only newer ones remember devices after the page was loaded anew. */
const { bluetooth } = navigator as { readonly bluetooth?: Bluetooth };

// The kind and name of devices that people have chosen, since the browser doesn't remember them.

interface Chosen {
  readonly kind: BluetoothKind;
  readonly name: string | null;
}
const KEY = "kevra-bluetooth";

const readChosen = (): Readonly<Record<string, Chosen>> => {
  try {
    return JSON.parse(localStorage.getItem(KEY) ?? "{}") as Readonly<Record<string, Chosen>>;
  } catch {
    return {};
  }
};
const keepChosen = (id: string, chosen: Chosen): void => {
  try {
    localStorage.setItem(KEY, JSON.stringify({ ...readChosen(), [id]: chosen }));
  } catch {
    // If the browser refuses to store it, people have to choose the device again next time.
  }
};

const devices = new Map<string, BluetoothDevice>();
const found = createListeners<FoundDevice>();
let events: DriverEvents;

const describe = (device: BluetoothDevice): FoundDevice => {
  const { kind, name = null } = readChosen()[device.id] ?? {};
  const serviceUUIDs = kind ? bluetoothKinds[kind].advertises.map(longUuid) : [];
  return {
    deviceUuid: device.id,
    name: device.name || name,
    advertisement: { serviceUUIDs, serviceData: {} },
    connected: device.gatt?.connected ?? false,
  };
};

/** Listens to each device once: the browser gives the same object every time. */
const meet = (device: BluetoothDevice): void => {
  if (devices.has(device.id)) return;
  devices.set(device.id, device);
  device.addEventListener("gattserverdisconnected", () => events.onDisconnected(device.id));
};

async function getKnownDevices(): Promise<readonly FoundDevice[]> {
  // Chromium has `getDevices` behind a switch until version 159.
  for (const device of (await bluetooth?.getDevices?.()) ?? []) meet(device);
  return [...devices.values()].map(describe);
}

const getAdapterState = async (): Promise<BleAdapterState> => {
  if (!bluetooth) return "BLE_UNSUPPORTED";
  return (await bluetooth.getAvailability()) ? "BLE_POWERED_ON" : "BLE_UNAVAILABLE";
};

const find = async (deviceUuid: string): Promise<BluetoothRemoteGATTServer> => {
  if (!devices.has(deviceUuid)) await getKnownDevices();
  const { gatt } = devices.get(deviceUuid) ?? {};
  if (!gatt) throw new UnknownDevice("People have not chosen this device");
  return gatt;
};

const heard = new WeakSet<BluetoothRemoteGATTCharacteristic>();

async function findCharacteristic(place: Place): Promise<BluetoothRemoteGATTCharacteristic> {
  const service = await (await find(place.deviceUuid)).getPrimaryService(place.serviceUuid);
  const characteristic = await service.getCharacteristic(place.characteristicUuid);
  if (!heard.has(characteristic)) {
    heard.add(characteristic);
    // A value that was read comes this way as well.
    characteristic.addEventListener("characteristicvaluechanged", () => {
      const { value } = characteristic;
      if (value) events.onValue(place, new Uint8Array(value.buffer, value.byteOffset, value.byteLength));
    });
  }
  return characteristic;
}

/** The devices that people have chosen in the browser's dialog. */
export const browserDriver: BleDriver = {
  start(given) {
    events = given;
    bluetooth?.addEventListener(
      "availabilitychanged",
      () => void getAdapterState().then(given.onAdapterState),
    );
  },
  getAdapterState,
  getKnownDevices,
  async scan(services, onFound) {
    const report = onlyWith(services, onFound);
    // A page can't search by itself. It reports devices that people have allowed before, and those that they choose
    // meanwhile.
    for (const device of await getKnownDevices()) report(device);
    return found.add(report);
  },
  async connect(deviceUuid) {
    await (await find(deviceUuid)).connect();
  },
  async disconnect(deviceUuid) {
    (await find(deviceUuid)).disconnect();
  },
  async getServices(deviceUuid) {
    const services = await (await find(deviceUuid)).getPrimaryServices();
    return services.map(({ uuid }) => uuid);
  },
  async getCharacteristics(deviceUuid, serviceUuid) {
    const service = await (await find(deviceUuid)).getPrimaryService(serviceUuid);
    const characteristics = await service.getCharacteristics().catch((error: unknown) => {
      // It hides some, such as serial numbers, and fails if there are no others.
      if (error instanceof DOMException && error.name === "NotFoundError") return [];
      throw error;
    });
    return characteristics.map(({ uuid }) => uuid);
  },
  async read(place) {
    await (await findCharacteristic(place)).readValue();
    return undefined;
  },
  packetSize: 512,
  async write(place, bytes, isConfirmed) {
    const characteristic = await findCharacteristic(place);
    const value = new Uint8Array(bytes);
    if (isConfirmed) await characteristic.writeValueWithResponse(value);
    else await characteristic.writeValueWithoutResponse(value);
  },
  async notify(place, isOn) {
    const characteristic = await findCharacteristic(place);
    if (isOn) await characteristic.startNotifications();
    else await characteristic.stopNotifications();
  },
  // The browser settles the size of packets by itself.
  setMtu: async () => 512,
  choose:
    bluetooth &&
    (async (kind) => {
      const { advertises, names, services } = bluetoothKinds[kind];
      const filters = names
        ? names.map((namePrefix) => ({ namePrefix }))
        : advertises.map((service) => ({ services: [longUuid(service)] }));
      const optionalServices = services.map(longUuid);
      // It fails when people close the dialog.
      const device = await bluetooth.requestDevice({ filters, optionalServices }).catch(() => undefined);
      if (!device) return false;
      // Keeps the stored name if the browser has forgotten it since the page was loaded anew.
      keepChosen(device.id, { kind, name: device.name || readChosen()[device.id]?.name || null });
      meet(device);
      found.tell(describe(device));
      return true;
    }),
};
