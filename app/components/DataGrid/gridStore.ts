import { createListeners } from "../../platform/listeners";
import type { DataGridColumn, GridRow } from "./types";

type Draft = Readonly<Record<string, unknown>>;
/** Positions among the rows that are shown, and among the columns. */
type Cell = readonly [row: number, column: number];

/**
 * What people did in a grid: their edits, which lie beside the rows, and the cell they are at. Each row and cell listens
 * for its own part of it, so that a key press draws one row anew.
 */
export const createGridStore = () => {
  const changes = createListeners<void>();
  const drafts = new Map<string, Draft>();
  const searches = new Map<string, string>();
  let selected: Cell | null = null;

  const select = (cell: Cell | null): void => {
    selected = cell;
    changes.tell();
  };
  const isSelected = (row: number, column: number) => selected?.[0] === row && selected[1] === column;

  return {
    subscribe: changes.add,
    getDraft: (rowId: string): Draft | undefined => drafts.get(rowId),
    setValue: (rowId: string, key: string, value: unknown): void => {
      drafts.set(rowId, { ...drafts.get(rowId), [key]: value });
      changes.tell();
    },
    /** The rows with the edits laid over them. */
    withDrafts: (rows: readonly GridRow[]): readonly GridRow[] =>
      rows.map((row) => ({ ...row, ...drafts.get(row.id) })),
    hasChanges: (rows: readonly GridRow[]): boolean =>
      rows.some((row) => Object.entries(drafts.get(row.id) ?? {}).some(([key, value]) => value !== row[key])),

    /** Of a column's select menus, which all open with the same search. */
    getSearch: (key: string): string => searches.get(key) ?? "",
    setSearch: (key: string, search: string): void => {
      searches.set(key, search);
      changes.tell();
    },

    /** Which of a row's cells it is, or -1. */
    getSelectedColumn: (row: number): number => (selected?.[0] === row ? selected[1] : -1),
    select,
    /** Leaves a selection alone that has moved on already. */
    deselect: (row: number, column: number): void => {
      if (isSelected(row, column)) select(null);
    },
    /** To the next cell that can be typed into, in this row or the one below it. */
    selectNext: (columns: readonly DataGridColumn[], rowCount: number): void => {
      if (!selected) return;
      const [row, column] = selected;
      const typed = columns.flatMap(({ editable, type, cellRenderer }, index) =>
        editable && !cellRenderer && type !== "select" && type !== "datetime" ? [index] : [],
      );
      const next = typed.find((index) => index > column);
      if (next !== undefined) select([row, next]);
      else select(row + 1 < rowCount && typed[0] !== undefined ? [row + 1, typed[0]] : null);
    },
  };
};
