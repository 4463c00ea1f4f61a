/*
 * Builds the SQL conditions that decide which printers a request gets: those shared or linked to
 * the asking device, narrowed by the optional filter.
 */
import { allOf, anyOf, type Sql, sql } from "../execution/sql";
import type { PrintersFilter } from "../schema/inputs";
import { byId, type RootFields } from "./rootField";

/**
 * Missing values count as something here: a null isDefault matches `false`, and a null serial
 * becomes '' because NULL NOT IN (...) would drop the row.
 */
export const matchesPrintersFilter = (printer: Sql, filter: PrintersFilter | null | undefined): Sql =>
  allOf(
    filter?.isDefault != null && sql`coalesce(${printer}.isDefault, 0) = ${Number(filter.isDefault)}`,
    filter?.labelSizes && sql`${printer}.labelSize IN ${anyOf(filter.labelSizes)}`,
    filter?.printerStatuses && sql`${printer}.lastKnownStatus IN ${anyOf(filter.printerStatuses)}`,
    filter?.lastStatusCheckAfter != null &&
      sql`${printer}.lastStatusCheckTime >= ${filter.lastStatusCheckAfter}`,
    filter?.excludeSerialNumbers &&
      sql`coalesce(${printer}.serial, '') NOT IN ${anyOf(filter.excludeSerialNumbers)}`,
  );

export const printerFields = {
  printer: byId,
  printers: {
    // A link with active = 0 gives the device no access.
    where: (printer, { args: { filter }, context: { deviceId } }) =>
      allOf(
        sql`${printer}.isShared = 1 OR ${printer}.id IN (
          SELECT printerId FROM DeviceHasPrinter WHERE deviceId = ${deviceId} AND active = 1)`,
        matchesPrintersFilter(printer, filter),
      ),
  },
} satisfies RootFields;
