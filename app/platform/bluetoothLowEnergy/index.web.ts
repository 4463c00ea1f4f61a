/*
 * Joins the browser's own Bluetooth and the devices of a local server into one driver for the
 * central. Searches and known devices combine both sources, while a request for one device goes to
 * the driver that its id belongs to.
 */
import { browserDriver } from "./browserDriver";
import { createCentral } from "./central";
import type { BleDriver } from "./driver";
import type { BleAdapterState } from "./types";
import { isOffered, isVirtual, virtualDriver } from "./virtualDriver";

export * from "./types";

/** The state is "on" while the local server offers devices, even if the browser has no Bluetooth. */
const getState = async (): Promise<BleAdapterState> =>
  (await isOffered()) ? "BLE_POWERED_ON" : browserDriver.getAdapterState();

/**
 * Decided anew for each request from the server's present list, so an id that is no longer on it
 * goes to the browser's driver.
 */
const driverOf = ({ deviceUuid }: { readonly deviceUuid: string }): BleDriver =>
  isVirtual(deviceUuid) ? virtualDriver : browserDriver;

/**
 * What is not replaced below, such as `packetSize` and `setMtu`, is the browser driver's, for
 * virtual devices too.
 */
export const bluetoothLowEnergy = createCentral({
  ...browserDriver,
  start(given) {
    browserDriver.start(given);
    virtualDriver.start({
      ...given,
      // When the local server is gone, the state is again that of the browser's own Bluetooth.
      onAdapterState: () => void getState().then(given.onAdapterState),
    });
  },
  getAdapterState: getState,
  getKnownDevices: async () =>
    (await Promise.all([virtualDriver.getKnownDevices(), browserDriver.getKnownDevices()])).flat(),
  // Resolves once both searches run; the function it gives ends both.
  async scan(services, onFound) {
    const stops = await Promise.all([
      virtualDriver.scan(services, onFound),
      browserDriver.scan(services, onFound),
    ]);
    return () => stops.forEach((stop) => stop());
  },
  connect: (deviceUuid) => driverOf({ deviceUuid }).connect(deviceUuid),
  disconnect: (deviceUuid) => driverOf({ deviceUuid }).disconnect(deviceUuid),
  getServices: (deviceUuid) => driverOf({ deviceUuid }).getServices(deviceUuid),
  getCharacteristics: (deviceUuid, serviceUuid) =>
    driverOf({ deviceUuid }).getCharacteristics(deviceUuid, serviceUuid),
  read: (place) => driverOf(place).read(place),
  write: (place, bytes, isConfirmed) => driverOf(place).write(place, bytes, isConfirmed),
  notify: (place, isOn) => driverOf(place).notify(place, isOn),
});
