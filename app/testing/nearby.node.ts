import type { VirtualPrinter } from "../../server/printers/virtualPrinter";
import type { DeviceCondition, DeviceModel, VirtualDevice } from "../../server/probes/virtualDevice";
import { testBluetoothLowEnergy } from "../platform/bluetoothLowEnergy/index.node";
import { testUsb } from "../platform/usb/index.node";

// Devices that this one finds around it.

/** Gives the function that takes the device away. */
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
  return () => {
    stop();
    device.remove();
  };
};

/** With a cable. Gives the function that pulls the plug. */
export const plugIn = (printer: VirtualPrinter): (() => void) =>
  testUsb.plugIn({
    id: printer.model.serial,
    manufacturer: "Zebra",
    serial: printer.model.serial,
    open: (answer) => {
      const conversation = printer.converse({
        answer: (text) => answer(Buffer.from(text, "latin1")),
        end: () => {},
      });
      return (bytes) => conversation.receive(bytes);
    },
  });
