import { quoteName, quoteNames } from "../../app/database/sql";
import type { TableRows } from "../../app/http/syncHttpClient";
import type { LocationDatabase } from "../data/locationDatabase";
import type { ConnectedDevice } from "../data/registry";
import { CHANGE_TIME, type Row, type SyncedTable, type Value } from "../data/tables";

interface Scope {
  readonly condition: string;
  readonly values: readonly Value[];
}

const EVERYTHING: Scope = { condition: "1", values: [] };

/** A device gets the record of its own hardware, and of no other. */
const scopeOf = (table: SyncedTable, device: ConnectedDevice): Scope =>
  table.name === "PhysicalDevice" ? { condition: "id = ?", values: [device.physicalDeviceId] } : EVERYTHING;

/** Devices can be set up with "days to sync". Older finished lists then stay on the server. */
const FINISHED_BEFORE = "completionTime IS NOT NULL AND completionTime < ?";
const OLD_ROWS: Readonly<Record<string, string>> = {
  ListInstance: `NOT (${FINISHED_BEFORE})`,
  ItemResult: `listInstanceId NOT IN (SELECT id FROM ListInstance WHERE ${FINISHED_BEFORE})`,
};

function both(a: Scope, b: Scope): Scope {
  return { condition: `(${a.condition}) AND (${b.condition})`, values: [...a.values, ...b.values] };
}

const valuesOf = (table: SyncedTable, row: Row) => table.sent.map((name) => row[name] ?? null);

/** Rows that changed after the time which this server proposed to the device at its last sync. */
export function changesSince(
  database: LocationDatabase,
  { tables, device, time }: { tables: readonly SyncedTable[]; device: ConnectedDevice; time: number },
): readonly TableRows[] {
  return tables.flatMap((table) => {
    const { condition, values } = scopeOf(table, device);
    const rows = database.query(
      `SELECT ${quoteNames(table.sent)} FROM ${quoteName(table.name)}
       WHERE ${quoteName(CHANGE_TIME)} > ? AND ${condition} ORDER BY rowid`,
      time,
      ...values,
    );
    return rows.length === 0
      ? []
      : [{ table: table.name, keys: table.sent, rows: rows.map((row) => valuesOf(table, row)) }];
  });
}

/** Rows that were there at a time, also those that have changed since. */
const existingAt = (table: SyncedTable, time: number): Scope => ({
  condition: `${quoteName(CHANGE_TIME)} <= ? OR rowid IN (
    SELECT position FROM RowHistory WHERE tableName = ? AND time <= ? AND replacedTime > ?)`,
  values: [time, table.name, time, time],
});

export interface Snapshot {
  readonly tables: readonly SyncedTable[];
  readonly device: ConnectedDevice;
  /** All pages show the rows as they stood at this time, so that nothing moves between the pages. */
  readonly time: number;
  /** Lists that were finished earlier stay on the server. */
  readonly finishedAfter?: number;
}

function rowsOf({ device, time, finishedAfter }: Snapshot, table: SyncedTable): Scope {
  const scope = both(existingAt(table, time), scopeOf(table, device));
  const condition = finishedAfter === undefined ? undefined : OLD_ROWS[table.name];
  return condition === undefined || finishedAfter === undefined
    ? scope
    : both(scope, { condition, values: [finishedAfter] });
}

export function countRows(database: LocationDatabase, snapshot: Snapshot): ReadonlyMap<SyncedTable, number> {
  return new Map(
    snapshot.tables.map((table) => {
      const { condition, values } = rowsOf(snapshot, table);
      const sql = `SELECT COUNT(*) AS count FROM ${quoteName(table.name)} WHERE ${condition}`;
      return [table, Number(database.query(sql, ...values)[0]?.count)];
    }),
  );
}

/** One page of all tables' rows, one table after the other. Pages count from 1. */
export function readPage(
  database: LocationDatabase,
  snapshot: Snapshot,
  { number, size }: { readonly number: number; readonly size: number },
): { readonly data: readonly TableRows[]; readonly hasMore: boolean } {
  const first = (number - 1) * size;
  const data: TableRows[] = [];
  let before = 0;
  for (const [table, count] of countRows(database, snapshot)) {
    const from = Math.max(0, first - before);
    const to = Math.min(count, first + size - before);
    before += count;
    if (from >= to) continue;
    const { condition, values } = rowsOf(snapshot, table);
    const rows = database.query(
      `SELECT * FROM ${quoteName(table.name)} WHERE ${condition} ORDER BY rowid LIMIT ? OFFSET ?`,
      ...values,
      to - from,
      from,
    );
    data.push({
      table: table.name,
      keys: table.sent,
      rows: rows.map((row) => valuesOf(table, database.versionAt(table, row, snapshot.time) ?? row)),
    });
  }
  return { data, hasMore: before > first + size };
}
