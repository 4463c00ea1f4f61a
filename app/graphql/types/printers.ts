import { activeRows, column, common, expression, reference, type TypeMapping } from "../execution/mapping";
import { sql } from "../execution/sql";

export const printerTypes = {
  Printer: {
    table: "Printer",
    rows: activeRows("Printer"),
    fields: {
      ...common,
      createdTime: column("createTime"),
      backupPrinter: reference("backupPrinterId"),
      location: reference("locationId"),
      lastStatusCheckTimestamp: column("lastStatusCheckTime"),
      printOrder: expression(
        (printer, { context }) => sql`(SELECT printOrder FROM DeviceHasPrinter
          WHERE printerId = ${printer}.id AND deviceId = ${context.deviceId} AND active = 1
          ORDER BY createTime DESC, id LIMIT 1)`,
      ),
    },
  },
  LabelMedia: {
    table: "LabelMedia",
    rawId: true,
    fields: { ...common, separationType: column("separation"), background: reference("backgroundId") },
  },
} satisfies Record<string, TypeMapping>;
