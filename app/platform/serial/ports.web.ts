/*
 * Joins the ports of the local server and of the browser into one list, described as USB devices.
 * Both the reports of the drivers and the listing of attached devices note in one shared map which
 * driver an id belongs to. Streaming looks the driver up there, so an id that was neither reported
 * nor listed gets a stream that stays silent.
 */
import { createListeners } from "../listeners";
import type { Usb, UsbDescription, UsbEvent } from "../usb/types";
import { SERIAL_ADAPTER_MANUFACTURER } from "./adapter";
import { browserPorts } from "./browserPorts";
import type { AttachedPort, SerialDriver } from "./driver";
import type { Serial } from "./types";
import { virtualPorts } from "./virtualPorts";

const drivers: readonly SerialDriver[] = [virtualPorts, browserPorts];
const owners = new Map<string, SerialDriver>();
const events = createListeners<UsbEvent>();

/** Browsers tell no maker's name. People choose a port for the scale behind it, so each counts as a scale's adapter. */
const describe = ({ id, serial }: AttachedPort): UsbDescription => ({
  id,
  serial,
  manufacturer: SERIAL_ADAPTER_MANUFACTURER,
  connected: owners.has(id),
  permission: true,
});

for (const driver of drivers)
  driver.start((port, isAttached) => {
    if (isAttached) {
      owners.set(port.id, driver);
      events.tell({ type: "DEVICE_ATTACHED", device: describe(port) });
      return;
    }
    // The owner goes first, so that both events describe the device with connected false.
    owners.delete(port.id);
    events.tell({ type: "DISCONNECTED", device: describe(port) });
    events.tell({ type: "DEVICE_DETACHED", device: describe(port) });
  });

/** The serial devices of a page, as its USB facility tells of them. */
export const serialPorts: Serial &
  Pick<Usb, "getAttachedDevices" | "subscribe"> & { has(id: string): boolean } = {
  has: (id) => owners.has(id),
  async getAttachedDevices() {
    const found = await Promise.all(
      drivers.map(async (driver) => {
        const ports = await driver.getAttached();
        // A listed port need not have been reported before. Without this it would be described as
        // not connected and could not be streamed.
        for (const { id } of ports) owners.set(id, driver);
        return ports;
      }),
    );
    return found.flat().map(describe);
  },
  subscribe: events.add,
  stream: (request, onData) => owners.get(request.deviceId)?.stream(request, onData) ?? (() => {}),
  choose: browserPorts.choose,
};
