import { DeviceHasPrinter, LabelMedia, Printer } from "../../app/database/entities";
import { otherDevices } from "./content/places";
import type { Times } from "./location";
import { idOf, type Writer } from "./rows";

const media = [
  { name: "2 x 1 removable", width: 2, height: 1, speed: 4, darkness: 20, separation: "GAP" },
  { name: "3 x 2 permanent", width: 3, height: 2, speed: 4, darkness: 22, separation: "GAP" },
  { name: "2 wide, continuous", width: 2, height: null, speed: 3, darkness: 20, separation: "CONTINUOUS" },
] as const;

/** What all versions of a stock share. */
export const mediaFamilyOf = (name: string) => idOf("label media", name);

interface DemoPrinter {
  readonly name: string;
  readonly model: string;
  readonly labelSize: string;
  readonly stock: (typeof media)[number]["name"];
  readonly status: string;
  /** Only this device uses it; without one, all do. */
  readonly device?: (typeof otherDevices)[number];
  readonly isDefault?: true;
  readonly backup?: string;
  readonly isRemoved?: true;
}

const printers: readonly DemoPrinter[] = [
  {
    name: "Kitchen line",
    model: "ZD421",
    labelSize: "2x1",
    stock: "2 x 1 removable",
    status: "ready",
    isDefault: true,
    backup: "Prep room",
  },
  {
    name: "Grab & go counter",
    model: "ZT111",
    labelSize: "3x2",
    stock: "3 x 2 permanent",
    status: "paperOut",
    isDefault: true,
  },
  {
    name: "Prep room",
    model: "ZD421",
    labelSize: "2x1",
    stock: "2 x 1 removable",
    status: "ready",
    device: "Prep kitchen tablet",
  },
  {
    name: "Old bar printer",
    model: "ZD420",
    labelSize: "2x1",
    stock: "2 x 1 removable",
    status: "connectionError",
    isRemoved: true,
  },
];

export function writePrinters(write: Writer, place: string, locationId: string, times: Times): void {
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
  const printerIdOf = (name: string) => idOf("printer", place, name);
  printers.forEach((printer, at) => {
    const { name, model, labelSize, device } = printer;
    const id = printerIdOf(name);
    write(Printer, {
      id,
      name,
      model,
      labelSize,
      serial: `D4J${id.slice(0, 9).toUpperCase()}`,
      manufacturer: "Zebra",
      firmware: "V93.21.26Z",
      ipAddress: `192.168.20.${41 + at}`,
      labelOrientation: "Normal",
      labelHorizontalOffset: 0,
      labelVerticalOffset: 0,
      darkness: model === "ZT111" ? 25 : 20,
      speed: model === "ZT111" ? 6 : 14,
      dpi: model === "ZT111" ? 300 : 203,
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
    if (device)
      write(DeviceHasPrinter, {
        id: idOf("printer link", place, name),
        deviceId: idOf("device", place, device),
        printerId: id,
        locationId,
        ...times,
      });
  });
}
