/*
 * Brings this device's printers and those the server tells of into one shape.
 * `resolveCommonPrinterData` picks the conversion for a single printer, and `allPrintersSelector`
 * joins both lists and converts the result. The selector computes anew only when one of its two
 * input lists changes, so its result can be compared by reference.
 */
import { createSelector } from "@reduxjs/toolkit";
import type { PrinterDevice } from "../deviceManager/devices";
import type { CloudPrinter } from "../printers/CloudPrinter";
import { labelSizeOf } from "../printers/labelSize";
import { PrinterStatus } from "../printers/PrinterStatus";
import { selectZebraPrinters } from "./configuredPrinters";
import { selectCloudPrinters } from "./printers";

// Printers as the settings show them, both of this device and of others.

const ofCloudPrinter = ({ id, name, serial, ...printer }: CloudPrinter) =>
  ({
    isCloudPrinter: true,
    id,
    name,
    // Unknown until the printer was asked for the first time.
    status: printer.lastKnownStatus || PrinterStatus.UNKNOWN,
    serial,
    labelSize: printer.labelSize,
    lastStatusCheckTimestamp: printer.lastStatusCheckTimestamp,
    labelOrientation: printer.labelOrientation,
    horizontalOffset: printer.labelHorizontalOffset,
    verticalOffset: printer.labelVerticalOffset,
    manufacturer: printer.manufacturer,
    model: printer.model,
    firmware: printer.firmware,
    device: printer.device,
  }) as const;

/**
 * Missing texts such as the name become "" and missing offsets 0, whereas a cloud printer keeps
 * its empty fields. `connectivity` is the first connected interface, or undefined when there is
 * none.
 */
const ofDevice = ({ id, configuration = {}, ...printer }: PrinterDevice) =>
  ({
    isCloudPrinter: false,
    id,
    name: printer.printerName ?? "",
    status: printer.printerStatus ?? PrinterStatus.UNKNOWN,
    serial: printer.serial ?? "",
    labelSize: labelSizeOf({ configuration, labelSize: printer.labelSize }),
    isShared: configuration.isShared,
    labelOrientation: configuration.labelOrientation,
    port: configuration.port,
    separation: configuration.separation,
    isDefault: printer.isDefault,
    databaseId: printer.databaseId,
    lastSuccessfulPrint: printer.lastSuccessfulPrint,
    lastStatusCheckTimestamp: printer.lastStatusCheckTimestamp,
    cutterInstalled: configuration.cutterInstalled ?? false,
    horizontalOffset: configuration.labelHorizontalOffset ?? 0,
    verticalOffset: configuration.labelVerticalOffset ?? 0,
    connectivity: printer.connected[0],
    manufacturer: printer.manufacturer ?? "",
    model: printer.model,
    firmware: printer.firmware,
    ipAddress: printer.ipAddress,
    dpi: printer.dpi,
    configuration,
  }) as const;

/**
 * `isCloudPrinter` is a literal in both shapes, so testing it gives access to fields that only one
 * has, such as `port` or `device`.
 */
export type CommonPrinterData = ReturnType<typeof ofCloudPrinter> | ReturnType<typeof ofDevice>;

/**
 * The presence of the key `typeIds` decides, whatever its value, so a cloud printer must not get a
 * field of that name.
 */
export const resolveCommonPrinterData = (printer: PrinterDevice | CloudPrinter): CommonPrinterData =>
  "typeIds" in printer ? ofDevice(printer) : ofCloudPrinter(printer);

/** The printers of this device, followed by those of others. Each printer is listed once. */
export const allPrintersSelector = createSelector(
  selectZebraPrinters,
  selectCloudPrinters,
  (printers, cloudPrinters): readonly CommonPrinterData[] => {
    const serials = new Set(printers.map(({ serial }) => serial));
    // This device's own entry wins, as it has more fields. Serials A and B here with B and C from
    // the server give A, B, C.
    const others = cloudPrinters.filter(({ serial }) => !serials.has(serial));
    return [...printers, ...others].map(resolveCommonPrinterData);
  },
);
