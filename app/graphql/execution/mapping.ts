import { GraphQLError } from "graphql";
import { raw, sql, type Sql } from "./sql";

/**
 * Where the fields of an object type come from. One table for each type; the compiled plans, the executor of the
 * mutations and the plain resolver of the tests all read it.
 *
 * A field that a mapping does not list reads the column of its own name. The others are written so:
 *
 *     column("createTime")              another column, and if need be what to make of its value
 *     flag("required")                  a column that gives false for NULL too
 *     expression((row) => sql`…`)       a value computed from the row
 *     reference("personId")             the row that a column names
 *     children("listId", { order })     the rows that name this one
 *     linked("Person_Has_Group", …)     the rows that link rows lead to, each once
 *     related((row, other) => sql`…`)   any other condition between two rows
 *
 * `expression` and `related` take one parameter more where the field has arguments or depends on who asks. A field
 * for one row that several rows can match needs an order, or it gives now this one, now that.
 */
export interface TypeMapping {
  readonly table: string;
  /** Stands for the table: a SELECT in parentheses, for some of its rows only or with columns of other tables. */
  readonly rows?: string;
  /** The columns that tell rows apart; `id` if not given. */
  readonly key?: readonly string[];
  /** Gives out `id` as the database has it. All other types give a global id. */
  readonly rawId?: true;
  /** Leaves out the records that the person may not read, so that `node` doesn't find them by their id either. */
  readonly isVisibleTo?: (row: Sql, personId: string | null) => Sql;
  readonly fields: Readonly<Record<string, FieldMapping>>;
}

/** Only the active rows of a table, for types whose inactive rows nobody may see through any field. */
export const activeRows = (table: string): string => `(SELECT * FROM "${table}" WHERE active = 1)`;

export type FieldMapping = ColumnField | ExpressionField | RelationField;

export type Value = string | number | boolean | null;
/** Makes the field's value from the stored one, and from nothing else. */
export type Read = (value: Value) => Value;

interface ColumnField {
  readonly kind: "column";
  readonly column: string;
  readonly read?: Read;
}

interface ExpressionField {
  readonly kind: "expression";
  readonly sql: (row: Sql, asked: Asked<never>) => Sql;
  /** The SQL depends on the field's arguments or on who asks, so it is built for each run. */
  readonly varies: boolean;
  readonly read?: Read;
}

export interface RelationField extends RelationOptions {
  readonly kind: "relation";
  /**
   * The condition by which a row of the field's type belongs to this row. A list field gets all such rows, each once;
   * others get one.
   */
  readonly on: (row: Sql, other: Sql, asked: Asked<never>) => Sql;
  readonly varies: boolean;
  /** The column that has the other row's id, where that is the whole condition. */
  readonly foreignKey?: string;
}

interface RelationOptions {
  /** Columns of the other row, or terms over both rows. */
  readonly order?: Order | ((row: Sql, other: Sql) => Sql);
  /**
   * A row for which this field is null is left out when a query asks for the field, and so are the rows above that lead
   * to it: a formula goes with its label. It ends at a field that is `optional`.
   */
  readonly required?: true;
  readonly optional?: true;
  /** Reads the other row once per answer, for a long one to which many rows lead. */
  readonly repeats?: true;
}

/** What one run of an operation adds: the field's arguments, with stored values for enumeration names, and who asks. */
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

/** A value that no device stores: asking for it here fails. Objects that only the server has need no entry. */
export const onServer: ExpressionField = expression(() => {
  throw new GraphQLError("Only the server answers this");
});

/** Rows that belong together by a condition over both: sql`${other}.personId = ${row}.id`. */
export const related = <Args = unknown>(
  on: (row: Sql, other: Sql, asked: Asked<Args>) => Sql,
  options?: RelationOptions,
): RelationField => ({ kind: "relation", on, varies: on.length > 2, ...options });

/** The row that a column of this row names. */
export const reference = (foreignKey: string, options?: RelationOptions): RelationField => ({
  ...related((row, other) => sql`${other}.id = ${row}.${raw(foreignKey)}`, options),
  foreignKey,
});

interface ChildOptions extends RelationOptions {
  /** Which of this row's columns the children name; `id` if not given. */
  readonly parentKey?: string;
  readonly where?: (child: Sql) => Sql;
}

/** The rows that name this row in one of their columns. */
export const children = (
  childKey: string,
  { parentKey = "id", where = () => raw("1"), ...options }: ChildOptions = {},
): RelationField =>
  related((row, child) => sql`${child}.${raw(childKey)} = ${row}.${raw(parentKey)} AND ${where(child)}`, {
    optional: true,
    ...options,
  });

interface LinkOptions extends RelationOptions {
  /** A condition for the rows behind the links. */
  readonly where?: (other: Sql) => Sql;
  /** The column of the link rows by which the rows behind them are ordered. */
  readonly linkOrder?: string;
}

/** The rows that link rows lead to. Several links to one row give it once. The condition calls a link row `link`. */
export const linked = (
  table: string,
  fromKey: string,
  toKey: string,
  linkCondition = "1",
  { where = () => raw("1"), linkOrder, ...options }: LinkOptions = {},
): RelationField => {
  const links = (row: Sql, what: string) =>
    sql`SELECT ${raw(what)} FROM ${raw(table)} AS link WHERE link.${raw(fromKey)} = ${row}.id AND ${raw(linkCondition)}`;
  return related((row, other) => sql`${other}.id IN (${links(row, `link.${toKey}`)}) AND ${where(other)}`, {
    ...(linkOrder && {
      order: (row: Sql, other: Sql) =>
        sql`(${links(row, `min(link.${linkOrder})`)} AND link.${raw(toKey)} = ${other}.id)`,
    }),
    ...options,
  });
};

/** Fields that most tables have. */
export const common = {
  isActive: column("active"),
  createTimestamp: column("createTime"),
  updateTimestamp: column("updateTime"),
} as const;

/** Reads a number that stands in a text column, such as the code of an enumeration. */
export const toNumber: Read = (value) => (value === null || value === "" ? null : Number(value));
