import { createWordSearch, foldText } from "../../core/text/search";
import type { DataGridColumn, GridRow } from "./types";
import { getShownText, toInstant } from "./values";

export interface Sort {
  readonly column: string;
  readonly direction: "asc" | "desc";
}

/** The order after a press on a column's title: rising, then falling, then as the rows were given. */
export const getNextSort = (sort: Sort | null, column: string): Sort | null => {
  if (sort?.column !== column) return { column, direction: "asc" };
  return sort.direction === "asc" ? { column, direction: "desc" } : null;
};

const getRank = (column: DataGridColumn, row: GridRow): string | number => {
  const value = row[column.key];
  if (column.type === "datetime") return toInstant(value)?.unix() ?? getShownText(column, row);
  return typeof value === "number" && column.type !== "select" ? value : getShownText(column, row);
};

const compare = (a: string | number, b: string | number): number => {
  if (typeof a === "number" && typeof b === "number") return a - b;
  return String(a).localeCompare(String(b), undefined, { numeric: true, sensitivity: "base" });
};

/** The rows to show. Empty values come last in both directions, and equal rows keep their order. */
export const orderRows = (
  rows: readonly GridRow[],
  columns: readonly DataGridColumn[],
  search: string,
  sort: Sort | null,
): readonly GridRow[] => {
  const matches = createWordSearch(search);
  const textOf = (row: GridRow) => foldText(columns.map((column) => getShownText(column, row)).join("\n"));
  const found = search.trim() === "" ? rows : rows.filter((row) => matches(textOf(row)));
  const column = columns.find(({ key }) => key === sort?.column);
  if (!column || !sort) return found;
  const sign = sort.direction === "asc" ? 1 : -1;
  return found
    .map((row) => ({ row, rank: getRank(column, row) }))
    .sort((a, b) => {
      if (a.rank === "" || b.rank === "") return Number(a.rank === "") - Number(b.rank === "");
      return sign * compare(a.rank, b.rank);
    })
    .map(({ row }) => row);
};
