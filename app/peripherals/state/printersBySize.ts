import { createSelector } from "@reduxjs/toolkit";
import { isRecord } from "../../core/records/json";
import { selectDevicePreferences } from "../../state/settings/selectors";
import type { PrinterDevice } from "../deviceManager/devices";
import type { CloudPrinter } from "../printers/CloudPrinter";
import { normalizePrinter, selectConfiguredPrinters } from "./configuredPrinters";
import { selectCloudPrinters } from "./printers";

type AnyPrinter = PrinterDevice | CloudPrinter;

const isDefault = (printer: AnyPrinter): boolean => "isDefault" in printer && printer.isDefault === true;

/**
 * Sorts printers by the place of their serial numbers in the list. Those that aren't in it follow, the default printer
 * first.
 */
const inOrderOf = <Printer extends AnyPrinter>(
  serials: readonly unknown[],
  printers: readonly Printer[],
): readonly Printer[] => {
  const placeOf = ({ serial }: Printer) => {
    const place = serials.indexOf(serial);
    return place < 0 ? serials.length : place;
  };
  return printers.toSorted(
    (one, other) => placeOf(one) - placeOf(other) || Number(isDefault(other)) - Number(isDefault(one)),
  );
};

/** `priorities` has the serial numbers that people prefer, by label size. Without them a printer of the first list wins. */
export const getOrderedPrintersByLabelSize = (
  firstPrinters: readonly AnyPrinter[] = [],
  secondPrinters: readonly AnyPrinter[] = [],
  priorities?: unknown,
): Readonly<Record<string, readonly AnyPrinter[]>> => {
  const groups = new Map<string, AnyPrinter[]>();
  for (const printer of [...firstPrinters, ...secondPrinters].map(normalizePrinter)) {
    const { labelSize } = printer;
    if (!labelSize) continue;
    const group = groups.get(labelSize) ?? [];
    groups.set(labelSize, [...group, printer]);
  }
  const preferred = isRecord(priorities) ? priorities : {};
  return Object.fromEntries(
    [...groups].map(([size, printers]) => {
      const serials = preferred[size];
      return [size, inOrderOf(Array.isArray(serials) ? serials : [], printers)];
    }),
  );
};

/** The printers for each label size, the preferred one first. */
export const selectPrinterStatusMap = createSelector(
  selectConfiguredPrinters,
  selectCloudPrinters,
  (state: Parameters<typeof selectDevicePreferences>[0]) => selectDevicePreferences(state).printers.chosen,
  getOrderedPrintersByLabelSize,
);
