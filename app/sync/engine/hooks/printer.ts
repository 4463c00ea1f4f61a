import { dispatchAction, getState } from "../../../core/store/bridge";
import type { Printer } from "../../../database/entities";
import type { RowOf } from "../../../database/entities/declare";
import type { PrinterFields } from "../../../peripherals/printers/PrinterFields";
import {
  addPrinter,
  removePrinter,
  selectPrinterDeviceByDatabaseId,
  updatePrinter,
} from "../../../peripherals/state/printers";
import type { SyncHooks } from "./types";

const toChanges = (row: RowOf<typeof Printer>): PrinterFields => {
  const { labelSize, labelHorizontalOffset, labelVerticalOffset, labelOrientation } = row;
  const { darkness, speed, separation, port } = row;
  return {
    printerName: row.name,
    labelSize,
    isDefault: Boolean(row.isDefault),
    configuration: {
      labelSize,
      labelHorizontalOffset,
      labelVerticalOffset,
      labelOrientation,
      darkness,
      speed,
      separation,
      ...(port && { port }),
      isShared: true,
    },
  };
};

/**
 * Takes over what other devices have changed of shared printers. New printers and their stocks are left to `followPrinters`,
 * since the row of a stock may come after that of its printer.
 */
export const printerHooks: SyncHooks = {
  async onSyncDownCompleted(rows, connection) {
    // Read from the database, since some servers send only changed columns.
    const ids = rows.map(({ id }) => String(id));
    const printers = await connection
      .getRepository("Printer")
      .find({ where: { id: { in: ids }, isShared: 1 } });
    for (const printer of printers) {
      const device = await getState(selectPrinterDeviceByDatabaseId(printer.id));
      if (!device) continue;
      const change = device.configuredPrinter ? updatePrinter : addPrinter;
      await dispatchAction(printer.active ? change(device.id, toChanges(printer)) : removePrinter(device.id));
    }
  },
};
