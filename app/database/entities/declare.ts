import type { SqlValue } from "../../platform/sqlite/types";

/**
 * Describes a table. Repositories build their SQL from it, and it tells synchronisation which tables and columns to
 * send and to take. Devices get tables and columns by migrations.
 */
type ColumnType = "text" | "int" | "real";
type DefaultValue = string | number | null;

interface ColumnOptions {
  /** Part of the primary key. With several key columns, their order in the declaration is the key's order. */
  readonly key?: true;
  readonly notNull?: true;
  /** SQLite numbers the rows, and the number of a deleted row is never used again. For a single int key. */
  readonly autoIncrement?: true;
  /** A constant is the column's SQL default too; a function gives a value for each new row. */
  readonly default?: DefaultValue | (() => string | number);
  /**
   * An index over this column, named after the table and the column unless a name is given. The key has one by itself,
   * which serves its first column too.
   */
  readonly index?: true | string;
  /** Left out of uploads. The company's server refuses whole requests that name a column which it doesn't have. */
  readonly syncUp?: false;
  /** Left out of downloads, since only this device knows its value. */
  readonly syncDown?: false;
}

interface ColumnDeclaration extends ColumnOptions {
  readonly type: ColumnType;
}

const column =
  <T extends ColumnType>(type: T) =>
  <const O extends ColumnOptions = ColumnOptions>(options?: O) =>
    ({ type, ...options }) as { readonly type: T } & O;

export const text = column("text");
export const int = column("int");
export const real = column("real");

export interface Column {
  readonly name: string;
  readonly type: ColumnType;
  readonly isPrimary: boolean;
  readonly nullable: boolean;
  readonly autoIncrement: boolean;
  readonly defaultValue?: DefaultValue | (() => string | number);
  readonly syncUp: boolean;
  readonly syncDown: boolean;
}

export interface NamedColumns {
  readonly name: string;
  readonly columns: readonly string[];
}

type Columns = Readonly<Record<string, ColumnDeclaration>>;
type ValueOf<D extends ColumnDeclaration> =
  | (D["type"] extends "text" ? string : number)
  | (D extends { key: true } | { notNull: true } ? never : null);
type Row<C extends Columns> = { -readonly [K in keyof C]: ValueOf<C[K]> };
/** A stored row as the declarations describe it. */
export type RowOf<E> = E extends Entity<infer C> ? Row<C> : never;

interface EntityOptions<C extends Columns> {
  readonly columns: C;
  /** The table's name, where it isn't that of the entity. */
  readonly tableName?: string;
  /** Whether rows are sent to the server, taken from it, or both. Without it they stay on the device. */
  readonly sync?: "both" | "up" | "down";
  readonly unique?: readonly (readonly (keyof C & string)[])[];
  readonly indexes?: Readonly<Record<string, readonly (keyof C & string)[]>>;
  readonly temporary?: true;
  readonly checkIfExists?: true;
}

export interface Entity<C extends Columns = Columns> {
  readonly name: string;
  readonly tableName: string;
  readonly columns: readonly Column[];
  readonly primaryKeys: readonly string[];
  readonly syncUp: boolean;
  readonly syncDown: boolean;
  readonly indexes: readonly NamedColumns[];
  readonly constraints: readonly NamedColumns[];
  readonly options: { readonly temporary: boolean; readonly checkIfExists: boolean };
  /** The row's key values joined by ":", which is how a dirty mark names the row. */
  getDirtyItemId(row: Readonly<Record<string, unknown>>): string;
  /** A full row: the given values, and the declared default of every column left out. */
  create(values: Partial<Row<C>>): Row<C>;
}

export function entity<const C extends Columns>(name: string, options: EntityOptions<C>): Entity<C> {
  const tableName = options.tableName ?? name;
  const columns = Object.entries(options.columns).map(([columnName, column]): Column => ({
    name: columnName,
    type: column.type,
    isPrimary: column.key ?? false,
    nullable: !column.notNull,
    autoIncrement: column.autoIncrement ?? false,
    defaultValue: column.default,
    syncUp: column.syncUp ?? true,
    syncDown: column.syncDown ?? true,
  }));
  const primaryKeys = columns.filter((column) => column.isPrimary).map((column) => column.name);
  const named = (list: readonly string[]): NamedColumns => ({
    name: [tableName, ...list].join("_"),
    columns: list,
  });
  const columnIndexes = Object.entries(options.columns)
    .filter(([, column]) => column.index)
    .map(([columnName, { index }]) =>
      typeof index === "string" ? { name: index, columns: [columnName] } : named([columnName]),
    );
  const valueFor = (column: Column): SqlValue =>
    typeof column.defaultValue === "function" ? column.defaultValue() : (column.defaultValue ?? null);

  return {
    name,
    tableName,
    columns,
    primaryKeys,
    syncUp: options.sync === "both" || options.sync === "up",
    syncDown: options.sync === "both" || options.sync === "down",
    indexes: [
      ...columnIndexes,
      ...Object.entries(options.indexes ?? {}).map(([indexName, list]) => ({
        name: indexName,
        columns: list,
      })),
    ],
    constraints: (options.unique ?? []).map(named),
    options: { temporary: options.temporary ?? false, checkIfExists: options.checkIfExists ?? false },
    getDirtyItemId: (row) => primaryKeys.map((key) => String(row[key])).join(":"),
    create: (values) =>
      Object.fromEntries(
        columns.map((column) => {
          const given = (values as Record<string, SqlValue | undefined>)[column.name];
          return [column.name, given === undefined ? valueFor(column) : given];
        }),
      ) as Row<C>,
  };
}
