import { raw, sql, type Sql } from "./sql";

/**
 * Where the fields of an object type come from. One table for each type; the compiled plans, the executor of the
 * mutations and the plain resolver of the tests all read it.
 *
 * A field that a mapping does not list reads the column of its own name.
 */
export interface TypeMapping {
  /** A table, or a SELECT in parentheses, such as only the active rows of one. */
  readonly table: string;
  /** Tells rows apart. */
  readonly key?: readonly string[];
  /** Gives out `id` as the database has it. All other types give a global id. */
  readonly rawId?: true;
  readonly fields: Readonly<Record<string, FieldMapping>>;
}

export type FieldMapping = ColumnField | ExpressionField | RelationField;

export type Value = string | number | boolean | null;
/** What the application makes of a stored value; the value alone decides. */
export type Read = (value: Value) => Value;

export interface ColumnField {
  readonly kind: "column";
  readonly column: string;
  readonly read?: Read;
}

export interface ExpressionField {
  readonly kind: "expression";
  readonly sql: (row: Sql, asked: Asked<never>) => Sql;
  /** The SQL depends on the field's arguments or on who asks, so it is built for each run. */
  readonly varies: boolean;
  readonly read?: Read;
}

export interface RelationField {
  readonly kind: "relation";
  /** When a row of the field's type belongs to this row. A list field gets all such rows, each once; others get one. */
  readonly on: (row: Sql, other: Sql, asked: Asked<never>) => Sql;
  readonly varies: boolean;
  readonly order?: Order;
}

/** What one run brings: the field's arguments, with stored values for enumeration names, and who asks. */
export interface Asked<Args = unknown> {
  readonly args: Args;
  readonly context: RequestContext;
}

export type Order = Readonly<Record<string, "ASC" | "DESC">>;

/** Who asks, with database ids. */
export interface RequestContext {
  readonly personId: string | null;
  readonly deviceId: string | null;
  readonly locationId: string | null;
}

export const column = (name: string, read?: Read): ColumnField => ({ kind: "column", column: name, read });

/** True for a true value, false for everything else, also where the column is NULL. */
export const flag = (name: string): ColumnField => column(name, (value) => Boolean(value));

export const expression = <Args = unknown>(
  build: (row: Sql, asked: Asked<Args>) => Sql,
  read?: Read,
): ExpressionField => ({ kind: "expression", sql: build, varies: build.length > 1, read });

/** Conditions are written over the two rows: sql`${other}.personId = ${row}.id`. */
export const related = <Args = unknown>(
  on: (row: Sql, other: Sql, asked: Asked<Args>) => Sql,
  order?: Order,
): RelationField => ({ kind: "relation", on, varies: on.length > 2, order });

/** The row that a column of this row names. */
export const reference = (foreignKey: string): RelationField =>
  related((row, other) => sql`${other}.id = ${row}.${raw(foreignKey)}`);

interface ChildOptions {
  readonly order?: Order;
  /** Which of this row's columns the children name; `id` if not given. */
  readonly parentKey?: string;
  readonly where?: (child: Sql) => Sql;
}

/** The rows that name this row in one of their columns. */
export const children = (
  childKey: string,
  { order, parentKey = "id", where = () => raw("1") }: ChildOptions = {},
): RelationField =>
  related(
    (row, child) => sql`${child}.${raw(childKey)} = ${row}.${raw(parentKey)} AND ${where(child)}`,
    order,
  );

interface LinkOptions {
  readonly order?: Order;
  /** Restricts the link rows, which go by the name `link`, and the rows behind them. */
  readonly where?: (other: Sql) => Sql;
}

/** The rows that link rows lead to. Several links to one row give it once. */
export const linked = (
  table: string,
  fromKey: string,
  toKey: string,
  linkCondition = "1",
  { order, where = () => raw("1") }: LinkOptions = {},
): RelationField =>
  related(
    (row, other) =>
      sql`${other}.id IN (SELECT link.${raw(toKey)} FROM ${raw(table)} AS link WHERE link.${raw(fromKey)} = ${row}.id AND ${raw(linkCondition)}) AND ${where(other)}`,
    order,
  );

/** Fields that most tables have. */
export const common = {
  isActive: column("active"),
  createTimestamp: column("createTime"),
  updateTimestamp: column("updateTime"),
} as const;
