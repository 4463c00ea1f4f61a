/*
 * Describes the demo's printers and label stocks once and uses them in two ways. The list of
 * printer models leaves out removed printers and turns a label size into paper measurements, while
 * the database gets all printers, the removed ones as inactive rows. Rows refer to each other
 * through ids made from names, so a printer points to its stock, its backup and its device without
 * a lookup.
 */
import { LATEST_PRINTER_FIRMWARE } from "../../app/core/equipment";
import { idOf } from "../../app/core/uuid";
import { DeviceHasPrinter, LabelMedia, Printer } from "../../app/database/entities";
import type { PrinterModel } from "../printers/model";
import { otherDevices } from "./content/places";
import type { Times } from "./location";
import type { Writer } from "./rows";

/**
 * A continuous roll has no label height, hence null. The names are literal types through `as
 * const`, so a printer whose stock is not listed here does not compile.
 */
const media = [
  { name: "2x1 prep", width: 2, height: 1, speed: 4, darkness: 20, separation: "GAP" },
  { name: "3x2 to go", width: 3, height: 2, speed: 4, darkness: 22, separation: "GAP" },
  { name: "2 in. roll", width: 2, height: null, speed: 3, darkness: 20, separation: "CONTINUOUS" },
] as const;

/** Id that all versions of a stock share. */
export const mediaFamilyOf = (name: string) => idOf("label media", name);

interface DemoPrinter extends Omit<PrinterModel, "paper"> {
  readonly labelSize: "2x1" | "3x2";
  readonly stock: (typeof media)[number]["name"];
  readonly status: string;
  /** Only this device uses the printer. If missing, all devices do. */
  readonly device?: (typeof otherDevices)[number];
  readonly isDefault?: true;
  /**
   * Name of another printer in the list, turned into its id when the rows are written.
   */
  readonly backup?: string;
  readonly isRemoved?: true;
}

const printers: readonly DemoPrinter[] = [
  {
    name: "Kitchen line",
    serial: "D8J202100041",
    model: "ZD421",
    dpi: 203,
    address: "192.168.20.41",
    labelSize: "2x1",
    stock: "2x1 prep",
    status: "ready",
    isDefault: true,
    backup: "Prep room",
  },
  {
    name: "Grab & go counter",
    serial: "D8J202100042",
    model: "ZT111",
    dpi: 300,
    address: "192.168.20.42",
    labelSize: "3x2",
    stock: "3x2 to go",
    status: "paperOut",
    isDefault: true,
  },
  {
    name: "Prep room",
    serial: "D8J202100043",
    model: "ZD421",
    dpi: 203,
    address: "192.168.20.43",
    labelSize: "2x1",
    stock: "2x1 prep",
    status: "ready",
    device: "Prep kitchen tablet",
  },
  {
    name: "Old bar printer",
    serial: "D8J202100044",
    model: "ZD420",
    dpi: 203,
    address: "192.168.20.44",
    labelSize: "2x1",
    stock: "2x1 prep",
    status: "connectionError",
    isRemoved: true,
  },
];

/** Printers that were not removed. Both locations can share them, since they are only virtual. */
export const printersInUse: readonly PrinterModel[] = printers
  .filter(({ isRemoved }) => !isRemoved)
  .map(({ labelSize, ...printer }) => {
    // "3x2" becomes a width of 3 and a height of 2.
    const [width = 0, height] = labelSize.split("x").map(Number);
    return { ...printer, paper: { width, height } };
  });

export function writePrinters(write: Writer, place: string, locationId: string, times: Times): void {
  // The ids of stocks do not contain the place, unlike those of printers, so two places yield the
  // same stock ids.
  for (const { name, speed, darkness, ...stock } of media)
    write(LabelMedia, {
      id: mediaFamilyOf(name),
      parentId: mediaFamilyOf(name),
      name,
      printSpeed: speed,
      printDarkness: darkness,
      ...stock,
      ...times,
    });
  // The place in the id keeps printers of the same name in two locations apart. Since a backup's
  // id is made the same way, Kitchen line can point to Prep room before that row is written.
  const printerIdOf = (name: string) => idOf("printer", place, name);
  for (const printer of printers) {
    const { name, serial, model, dpi, address, labelSize, device } = printer;
    const id = printerIdOf(name);
    write(Printer, {
      id,
      name,
      model,
      labelSize,
      serial,
      manufacturer: "Zebra",
      firmware: LATEST_PRINTER_FIRMWARE,
      ipAddress: address,
      labelOrientation: "Normal",
      labelHorizontalOffset: 0,
      labelVerticalOffset: 0,
      darkness: model === "ZT111" ? 25 : 20,
      speed: model === "ZT111" ? 6 : 14,
      dpi,
      connectionType: '["WiFi"]',
      labelMediaId: mediaFamilyOf(printer.stock),
      backupPrinterId: printer.backup ? printerIdOf(printer.backup) : null,
      locationId,
      isDefault: printer.isDefault ? 1 : 0,
      isShared: device ? 0 : 1,
      active: printer.isRemoved ? 0 : 1,
      lastKnownStatus: printer.status,
      lastStatusCheckTime: times.updateTime,
      lastSuccessfulPrint: times.updateTime - 1800,
      ...times,
    });
    // A printer with a device is written as not shared, and this link says which device it belongs
    // to. The others are marked as shared and get no link.
    if (device)
      write(DeviceHasPrinter, {
        id: idOf("printer link", place, name),
        deviceId: idOf("device", place, device),
        printerId: id,
        locationId,
        ...times,
      });
  }
}
