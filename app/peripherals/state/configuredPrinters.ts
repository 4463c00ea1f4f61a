import { createSelector } from "@reduxjs/toolkit";
import type { State } from "../../core/store/state";
import type { PrinterDevice } from "../deviceManager/devices";
import type { InterfaceKey } from "../interfaceTypes";
import { labelSizeOf } from "../printers/labelSize";
import type { PrinterFields } from "../printers/PrinterFields";
import { allDevices } from "./devices";

// The printers that somebody has set up for this device.

const isConfigured = ({ configuredPrinter }: PrinterDevice): boolean => configuredPrinter === true;
export const isZebra = ({ typeIds }: Pick<PrinterDevice, "typeIds">): boolean => typeIds.ZEBRA !== undefined;

/** Puts the label size where prints look for it. A changed size counts, though the settings may still hold the last one. */
export const normalizePrinter = <Printer extends Pick<PrinterFields, "labelSize" | "configuration">>(
  printer: Printer,
): Printer => ({ ...printer, labelSize: printer.labelSize ?? labelSizeOf(printer) });

/** Gives the same list until a device changes. */
const createConfiguredPrintersSelector = <Result = PrinterDevice>(
  predicate: (printer: PrinterDevice) => boolean = () => true,
  transform: (printer: PrinterDevice) => Result = (printer) => printer as Result,
): ((state: State) => readonly Result[]) =>
  createSelector(allDevices, (devices) =>
    Object.values(devices)
      .filter((device) => isConfigured(device) && predicate(device))
      .map(transform),
  );

export const selectConfiguredPrinters = createConfiguredPrintersSelector();
/** The printers that are set up, with the label size in the field that printing reads. */
export const selectAdaptedConfiguredPrinters = createConfiguredPrintersSelector(undefined, normalizePrinter);
export const selectZebraPrinters = createConfiguredPrintersSelector(isZebra, normalizePrinter);

export const selectHasConfiguredPrinters = (state: State): boolean =>
  selectConfiguredPrinters(state).length > 0;

export const selectPrinterDevicesByLabelSize =
  (labelSize: string) =>
  (state: State): readonly PrinterDevice[] =>
    selectAdaptedConfiguredPrinters(state).filter((printer) => printer.labelSize === labelSize);

/** The printers that are set up for one of the interfaces, or connected there now. */
export const selectPrintersByConfiguredInterfaces = (
  state: State,
  keys: readonly InterfaceKey[],
): readonly PrinterDevice[] =>
  selectConfiguredPrinters(state).filter(({ configuredInterfaces = [], connected }) =>
    keys.some((key) => configuredInterfaces.includes(key) || connected.includes(key)),
  );

/** The printers that could be reached over the interface: those set up for it, and those of which nobody knows for which. */
export const getConfiguredDevicesWithInterface = (
  state: State,
  key: InterfaceKey,
): readonly PrinterDevice[] =>
  selectConfiguredPrinters(state).filter(
    ({ configuredInterfaces = [] }) =>
      configuredInterfaces.length === 0 || configuredInterfaces.includes(key),
  );

export const getConfiguredZebraDevices = createConfiguredPrintersSelector(isZebra);
