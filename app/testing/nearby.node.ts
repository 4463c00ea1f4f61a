import type { VirtualPrinter } from "../../server/printers/virtualPrinter";
import type { VirtualProbe } from "../../server/probes/virtualProbe";
import { testBluetoothLowEnergy } from "../platform/bluetoothLowEnergy/index.node";
import { testUsb } from "../platform/usb/index.node";

// Devices that this one finds around it.

/** Gives the function that takes the probe away. */
export const layNear = (probe: VirtualProbe): (() => void) => {
  const { deviceUuid, name } = probe.model;
  const device = testBluetoothLowEnergy.add(deviceUuid, { name, services: probe.services });
  const stop = probe.connect({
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
