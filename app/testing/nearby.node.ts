/*
 * Registers virtual devices with the test forms of Bluetooth and USB and joins both directions:
 * what the device says goes to the application, and what the application writes goes to the
 * device. Both functions return the way to undo this, which the caller must keep.
 */
import type { VirtualPrinter } from "../../server/printers/virtualPrinter";
import type { DeviceCondition, DeviceModel, VirtualDevice } from "../../server/probes/virtualDevice";
import { testBluetoothLowEnergy } from "../platform/bluetoothLowEnergy/index.node";
import { testUsb } from "../platform/usb/index.node";

// Virtual devices that the application finds nearby.

/** Gives a function that removes the device. */
export const layNear = <Model extends DeviceModel, Condition extends DeviceCondition>(
  virtual: VirtualDevice<Model, Condition>,
): (() => void) => {
  const { model, advertisement, services } = virtual;
  const { serviceUUIDs: advertises, serviceData } = advertisement;
  const device = testBluetoothLowEnergy.add(model.deviceUuid, {
    name: model.name,
    advertises,
    serviceData,
    services,
  });
  const stop = virtual.connect({
    tell: (...value) => device.notify(...value),
    end: () => device.loseConnection(),
  });
  // The virtual device stops first, so that it doesn't tell values to a device that is already
  // removed.
  return () => {
    stop();
    device.remove();
  };
};

/** Connects a printer by cable. Gives a function that pulls the plug. */
export const plugIn = (printer: VirtualPrinter): (() => void) =>
  testUsb.plugIn({
    id: printer.model.serial,
    manufacturer: "Zebra",
    serial: printer.model.serial,
    // Each opening starts a new conversation. Latin-1 turns a character up to U+00FF into one
    // byte, so "é" is sent as E9 and not as the two bytes of UTF-8.
    open: (answer) => {
      const conversation = printer.converse({
        answer: (text) => answer(Buffer.from(text, "latin1")),
        end: () => {},
      });
      return (bytes) => conversation.receive(bytes);
    },
  });
