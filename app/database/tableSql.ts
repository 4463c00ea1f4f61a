/*
 * Turns declared entities into the SQL that creates their tables and indexes. Each column becomes
 * one definition, then key and unique constraints follow in the same bracketed list. Nothing is
 * run here: the functions only return text, with names and text defaults quoted.
 */
import type { Column, Entity, NamedColumns } from "./entities/declare";
import { quoteName, quoteNames, quoteText } from "./sql";

/**
 * Testing the type rather than the truth keeps a default of 0, which gives " DEFAULT 0".
 */
function defaultSql({ defaultValue }: Column): string {
  if (typeof defaultValue === "string") return ` DEFAULT ${quoteText(defaultValue)}`;
  return typeof defaultValue === "number" ? ` DEFAULT ${defaultValue}` : "";
}

const columnSql = (column: Column): string =>
  column.autoIncrement
    ? `${quoteName(column.name)} INTEGER PRIMARY KEY AUTOINCREMENT`
    : `${quoteName(column.name)} ${column.type}${column.nullable ? "" : " NOT NULL"}${defaultSql(column)}`;

export function createTableSql(entity: Entity): string {
  const parts = entity.columns.map(columnSql);
  // An auto-increment column already carries PRIMARY KEY in its own definition, and SQLite refuses
  // a table with two.
  if (entity.primaryKeys.length > 0 && !entity.columns.some((column) => column.autoIncrement))
    parts.push(`PRIMARY KEY (${quoteNames(entity.primaryKeys)})`);
  for (const { name, columns: unique } of entity.constraints)
    parts.push(`CONSTRAINT ${quoteName(name)} UNIQUE (${quoteNames(unique)})`);
  const { temporary, checkIfExists } = entity.options;
  return `CREATE ${temporary ? "TEMPORARY " : ""}TABLE ${checkIfExists ? "IF NOT EXISTS " : ""}${quoteName(entity.tableName)} (${parts.join(", ")})`;
}

export const createIndexSql = (tableName: string, { name, columns }: NamedColumns, unique = false): string =>
  `CREATE ${unique ? "UNIQUE " : ""}INDEX IF NOT EXISTS ${quoteName(name)} ON ${quoteName(tableName)} (${quoteNames(columns)})`;
