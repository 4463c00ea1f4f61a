import { entities } from "../../app/database/entities";
import type { Column, Entity } from "../../app/database/entities/declare";
import type { TableRows } from "../../app/http/syncHttpClient";

export type Value = string | number | null;
export type Row = Readonly<Record<string, Value>>;

/** A table as it travels. The server keeps the time of a row's last change in `syncedTime`, which never leaves it. */
export interface SyncedTable {
  readonly name: string;
  readonly entity: Entity;
  readonly syncUp: boolean;
  readonly syncDown: boolean;
  /** The columns that devices may send. Older versions of the application send all. */
  readonly received: ReadonlyMap<string, Column>;
  /** The columns that devices get, in the order of the declaration. */
  readonly sent: readonly string[];
}

export const CHANGE_TIME = "syncedTime";

function describe(entity: Entity): SyncedTable {
  const travelling = entity.columns.filter(({ name }) => name !== CHANGE_TIME);
  return {
    name: entity.tableName,
    entity,
    syncUp: entity.syncUp,
    syncDown: entity.syncDown,
    received: new Map(travelling.map((column) => [column.name, column])),
    sent: travelling.filter(({ syncDown }) => syncDown).map(({ name }) => name),
  };
}

/** Tells which hardware there is. Devices declare this table, but never get its rows. */
const SERVER_TABLE = "Sensor";

export const syncedTables: ReadonlyMap<string, SyncedTable> = new Map(
  Object.values<Entity>(entities)
    .filter(({ name, syncUp, syncDown }) => syncUp || syncDown || name === SERVER_TABLE)
    .map((entity) => [entity.tableName, describe(entity)]),
);

export const tablesSentDown: readonly SyncedTable[] = [...syncedTables.values()].filter(
  ({ syncDown }) => syncDown,
);

export const tableOf = ({ tableName }: Pick<Entity, "tableName">): SyncedTable => {
  const table = syncedTables.get(tableName);
  if (!table) throw new Error(`${tableName} does not travel`);
  return table;
};

/**
 * The column whose whole number is so large that Node can't read it back, and with it no answer that has the row. Such a
 * column makes a number of a text too.
 */
export const findTooLarge = ({ entity }: SyncedTable, row: Row): string | undefined =>
  entity.columns.find(
    ({ name, type }) => type === "int" && Math.abs(Number(row[name] ?? 0)) > Number.MAX_SAFE_INTEGER,
  )?.name;

/** Columns left out get their declared defaults. */
export const completeRow = ({ entity }: SyncedTable, values: Row): Row =>
  (entity.create as (values: Row) => Row)(values);

/**
 * Changed rows in the form in which devices hear of them at once: with the time of the change, which names the version
 * that they then have.
 */
export const announcementOf = (table: SyncedTable, rows: readonly Row[]): TableRows => {
  const keys = [...table.sent, CHANGE_TIME];
  return { table: table.name, keys, rows: rows.map((row) => keys.map((key) => row[key] ?? null)) };
};

/** Without names, every table that comes down. */
export function tablesToSend(
  names: readonly string[],
): readonly SyncedTable[] | { readonly unknown: string } {
  const unknown = names.find((name) => !syncedTables.has(name));
  if (unknown !== undefined) return { unknown };
  return names.length === 0 ? tablesSentDown : tablesSentDown.filter(({ name }) => names.includes(name));
}
