import { logDeviceManager } from "../../core/logging";
import type { ManagedDevice } from "../../peripherals/deviceManager/devices";
import type { InterfaceKey } from "../../peripherals/interfaceTypes";
import { DEFAULT_PORT } from "../../peripherals/zebra/constants";
import { ZebraHostQueryTypes } from "../../peripherals/zebra/values";

type GetArguments = (device: ManagedDevice, way: InterfaceKey | undefined) => readonly unknown[];

/**
 * Arguments for routines that need more than the device. None changes a printer's settings unless it is told the new
 * value.
 */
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

/** The arguments after the device's id. A routine over one interface gets the first chosen one that the device has. */
export const getRoutineArguments = (
  name: string,
  device: ManagedDevice,
  chosen: readonly InterfaceKey[],
): readonly unknown[] => {
  const way = chosen.find((key) => device.interfaces.includes(key));
  return ARGUMENTS[name]?.(device, way) ?? [chosen];
};
