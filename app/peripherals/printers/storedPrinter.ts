import type { DeviceManagerPrinter } from "../../database/repositories/PrinterRepository";
import type { DeviceDescription } from "../deviceManager/devices";
import type { InterfaceKey } from "../interfaceTypes";
import { isContinuous } from "./labelSize";
import { PrinterStatus } from "./PrinterStatus";

/** Reads a list from JSON text. Gives an empty list for invalid text, since other programs write it too. */
const parseList = (text?: string | null): readonly unknown[] => {
  try {
    const list: unknown = JSON.parse(text || "[]");
    return Array.isArray(list) ? list : [];
  } catch {
    return [];
  }
};

type Named = Pick<DeviceDescription, "serial" | "printerName">;

/** `skippedPrinters` is a list of names, as it is stored. */
const shouldPrinterSkipFirmwareUpdate = (
  { serial, printerName }: Named,
  skippedPrinters?: string | null,
): boolean => {
  const skipped = parseList(skippedPrinters);
  return [serial, printerName].some((name) => Boolean(name) && skipped.includes(name));
};

/** A printer as the device manager knows it, from its row. */
export const transformDbPrinterToStorePrinter = (
  {
    port,
    labelHorizontalOffset,
    labelVerticalOffset,
    labelOrientation,
    printOrder,
    darkness,
    speed,
    separation,
    isShared,
    labelMediaId,
    ...row
  }: DeviceManagerPrinter,
  skippedPrinters?: string | null,
): DeviceDescription => {
  const { labelSize, printerName } = row;
  return {
    ...row,
    name: printerName,
    isDefault: Boolean(row.isDefault),
    configuredInterfaces: parseList(row.configuredInterfaces) as readonly InterfaceKey[],
    connected: [],
    configuredPrinter: true,
    printerStatus: PrinterStatus.UNKNOWN,
    configuration: {
      isShared: Boolean(isShared),
      labelHorizontalOffset,
      labelVerticalOffset,
      labelOrientation,
      labelSize,
      printOrder,
      darkness,
      speed,
      port,
      separation,
      skipFirmwareUpdate: shouldPrinterSkipFirmwareUpdate(row, skippedPrinters),
      ...(isContinuous(labelSize) && { cutterInstalled: true }),
      ...(labelMediaId && { mediaProfile: labelMediaId }),
    },
  };
};
