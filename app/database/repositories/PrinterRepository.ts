import type { SqlRow } from "../../platform/sqlite";
import type { Printer } from "../entities";
import type { RowOf } from "../entities/declare";
import { BaseRepository } from "./BaseRepository";

type PrinterRow = RowOf<typeof Printer>;
const WIFI = "WiFi";

/** The columns under the names that the device manager has for them. */
const DEVICE_MANAGER_COLUMNS = {
  printerName: "name",
  databaseId: "id",
  serial: "serial",
  manufacturer: "manufacturer",
  model: "model",
  firmware: "firmware",
  configuredInterfaces: "connectionType",
  ipAddress: "ipAddress",
  port: "port",
  labelSize: "labelSize",
  isDefault: "isDefault",
  labelHorizontalOffset: "labelHorizontalOffset",
  labelOrientation: "labelOrientation",
  labelVerticalOffset: "labelVerticalOffset",
  darkness: "darkness",
  speed: "speed",
  dpi: "dpi",
  isShared: "isShared",
  createTime: "createTime",
  lastSuccessfulPrint: "lastSuccessfulPrint",
  lastFailedPrint: "lastFailedPrint",
  separation: "separation",
} as const satisfies Readonly<Record<string, keyof PrinterRow>>;

type DeviceManagerColumns = typeof DEVICE_MANAGER_COLUMNS;
export type DeviceManagerPrinter = {
  readonly [K in keyof DeviceManagerColumns]: PrinterRow[DeviceManagerColumns[K]];
} & {
  /** Null for a shared printer that isn't linked to this device. */
  readonly printOrder: number | null;
  /** The current version of its stock: each change of a stock makes a new row. */
  readonly labelMediaId: string | null;
};

export class PrinterRepository extends BaseRepository<typeof Printer> {
  /**
   * The printers that a device has or shares, newest first. A printer that was set up several times has several
   * records, of which the newest counts.
   */
  getDeviceManagerPrinters(deviceId: string): Promise<DeviceManagerPrinter[]> {
    const columns = Object.entries(DEVICE_MANAGER_COLUMNS).map(
      ([name, column]) => `Printer.${column} AS ${name}`,
    );
    return this.read(
      `SELECT ${columns.join(", ")}, Printer.printOrder, (
         SELECT id FROM LabelMedia WHERE active = 1 AND (
           id = Printer.labelMediaId
           OR parentId = (SELECT parentId FROM LabelMedia WHERE id = Printer.labelMediaId)
         )
       ) AS labelMediaId
       FROM (
         SELECT Printer.*, link.printOrder, row_number() OVER (
           PARTITION BY ifnull(Printer.serial, Printer.id) ORDER BY Printer.createTime DESC, Printer.id
         ) AS place
         FROM Printer
         LEFT JOIN DeviceHasPrinter link
           ON link.printerId = Printer.id AND link.deviceId = ? AND link.active = 1
         WHERE Printer.active = 1 AND (link.id IS NOT NULL OR Printer.isShared = 1)
       ) Printer
       WHERE place = 1 ORDER BY Printer.createTime DESC`,
      [deviceId],
    );
  }

  /** One that all devices share may have become the default beside the device's own one. */
  getDefaultPrintersBySize(labelSize: string, deviceId: string): Promise<PrinterRow[]> {
    return this.read(
      `SELECT DISTINCT Printer.* FROM Printer
       LEFT JOIN DeviceHasPrinter ON DeviceHasPrinter.printerId = Printer.id AND DeviceHasPrinter.active = 1
       WHERE (DeviceHasPrinter.deviceId = ? OR Printer.isShared = 1)
         AND Printer.labelSize = ? AND Printer.active = 1 AND Printer.isDefault = 1
       ORDER BY Printer.createTime`,
      [deviceId, labelSize],
    );
  }

  async getDefaultPrinterBySize(labelSize: string, deviceId: string): Promise<PrinterRow | undefined> {
    const [printer] = await this.getDefaultPrintersBySize(labelSize, deviceId);
    return printer;
  }

  /** Includes printers that are no longer linked to the device. */
  getPrintersByLabelSize(labelSize: string, deviceId: string): Promise<PrinterRow[]> {
    return this.read(
      `SELECT Printer.* FROM Printer
       INNER JOIN DeviceHasPrinter ON DeviceHasPrinter.printerId = Printer.id
       INNER JOIN Device ON Device.id = DeviceHasPrinter.deviceId AND Device.active = 1
       WHERE DeviceHasPrinter.deviceId = ? AND Printer.labelSize = ? AND Printer.active = 1
       ORDER BY Printer.createTime`,
      [deviceId, labelSize],
    );
  }

  /** Stores the new address of a network printer, which from now on can be reached by Wi-Fi, too. */
  async updatePrinterIpAddress(ipAddress: string, serial: string): Promise<readonly SqlRow[]> {
    const printers = await this.find({ where: { serial, active: 1 }, select: ["id", "connectionType"] });
    const changes = printers.map(({ id, connectionType }): Partial<PrinterRow> => {
      if (!connectionType || connectionType.includes(WIFI)) return { id, ipAddress };
      const interfaces = JSON.parse(connectionType) as readonly string[];
      return { id, ipAddress, connectionType: JSON.stringify([...interfaces, WIFI]) };
    });
    for (const change of changes) this.update(change);
    return this.save();
  }
}
