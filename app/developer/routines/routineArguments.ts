import { logDeviceManager } from "../../core/logging";
import type { ManagedDevice } from "../../peripherals/deviceManager/devices";
import type { InterfaceKey } from "../../peripherals/interfaceTypes";
import { DEFAULT_PORT } from "../../peripherals/zebra/constants";
import { ZebraHostQueryTypes } from "../../peripherals/zebra/values";

type GetArguments = (device: ManagedDevice, way: InterfaceKey | undefined) => readonly unknown[];

/** What some routines of printers want to know, so that none of them changes a printer's settings without being told to what. */
const ARGUMENTS: Readonly<Record<string, GetArguments>> = {
  calibrate: () => [logDeviceManager],
  getActiveNetwork: (_device, way) => [way],
  getHostQuery: () => [ZebraHostQueryTypes.serialNumber],
  getPrinterDetails: () => [],
  printAlignmentLabel: () => [logDeviceManager],
  sendFirmwareUpdate: ({ firmware, configuration }) => [configuration?.firmwareUpdateTarget ?? firmware],
  setWidthVar: (device, way) => [device, way],
  testPrint: (device) => [device, logDeviceManager],
  testPrintSendOverInterface: (device, way) => [device, way, device.connectivity, logDeviceManager],
  updatePort: ({ configuration }) => [configuration?.port ?? DEFAULT_PORT],
};

/** Beside the device's id. Where a routine takes one way to the device, it is the first chosen one that the device has. */
export const getRoutineArguments = (
  name: string,
  device: ManagedDevice,
  chosen: readonly InterfaceKey[],
): readonly unknown[] => {
  const way = chosen.find((key) => device.interfaces.includes(key));
  return ARGUMENTS[name]?.(device, way) ?? [chosen];
};
