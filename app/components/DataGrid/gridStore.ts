import { createListeners } from "../../platform/listeners";
import type { DataGridColumn, GridRow } from "./types";

type Draft = Readonly<Record<string, unknown>>;
/**
 * Names a cell by ids and not by its position, so that new rows above it don't move what somebody is typing into
 * another cell.
 */
type Cell = readonly [rowId: string, columnKey: string];

/**
 * What people did in a grid: their edits, which lie beside the rows, and the cell they are at. Each row and cell listens
 * for its own part of it, so that a key press draws one row anew.
 */
export const createGridStore = () => {
  const changes = createListeners<void>();
  const drafts = new Map<string, Draft>();
  /** What the edited cells had before. */
  const origins = new Map<string, Draft>();
  const searches = new Map<string, string>();
  let selected: Cell | null = null;

  const select = (cell: Cell | null): void => {
    selected = cell;
    changes.tell();
  };

  const drop = (rowId: string, isDropped: (key: string, value: unknown) => boolean): void => {
    const edits = Object.entries(drafts.get(rowId) ?? {});
    drafts.set(rowId, Object.fromEntries(edits.filter((edit) => !isDropped(...edit))));
    const [openRow, openColumn] = selected ?? [];
    // An open cell would still show what was typed there.
    if (openRow === rowId && edits.some((edit) => edit[0] === openColumn && isDropped(...edit)))
      selected = null;
    changes.tell();
  };

  return {
    subscribe: changes.add,
    getDraft: (rowId: string): Draft | undefined => drafts.get(rowId),
    /** `given` is what the cell had without an edit. Once it has that again, it follows its row as before. */
    setValue: (rowId: string, key: string, value: unknown, given: unknown): void => {
      const { [key]: before, ...others } = drafts.get(rowId) ?? {};
      // An emptied number is none.
      drafts.set(rowId, (value || null) === (given || null) ? others : { ...others, [key]: value });
      if (before === undefined) origins.set(rowId, { ...origins.get(rowId), [key]: given });
      changes.tell();
    },
    /** Drops the edits that a row came with. What was changed since then stays. */
    dropEdits: (row: GridRow): void => drop(row.id, (key, value) => value === row[key]),
    /** Drops the edits of these rows that replace another value than the cell would have now. Gives those rows. */
    dropOutdated: (rows: readonly GridRow[], keys: readonly string[]): readonly GridRow[] =>
      rows.filter((row) => {
        const isOutdated = (key: string) => keys.includes(key) && origins.get(row.id)?.[key] !== row[key];
        if (!Object.keys(drafts.get(row.id) ?? {}).some(isOutdated)) return false;
        drop(row.id, isOutdated);
        return true;
      }),
    /** The rows with the edits in these columns laid over them. */
    withDrafts: (rows: readonly GridRow[], columns: readonly DataGridColumn[]): readonly GridRow[] =>
      rows.map((row) => {
        const draft = drafts.get(row.id);
        const edited = draft ? columns.filter(({ key }) => key in draft) : [];
        return edited.length > 0
          ? { ...row, ...Object.fromEntries(edited.map(({ key }) => [key, draft?.[key]])) }
          : row;
      }),
    hasChanges: (rows: readonly GridRow[]): boolean =>
      rows.some((row) => Object.entries(drafts.get(row.id) ?? {}).some(([key, value]) => value !== row[key])),

    /** The search with which all select menus of a column open. */
    getSearch: (key: string): string => searches.get(key) ?? "",
    setSearch: (key: string, search: string): void => {
      searches.set(key, search);
      changes.tell();
    },

    getSelectedColumn: (rowId: string): string | null => (selected?.[0] === rowId ? selected[1] : null),
    select,
    /** Ends the selection of this cell, unless another cell is selected by now. */
    deselect: (rowId: string, columnKey: string): void => {
      if (selected?.[0] === rowId && selected[1] === columnKey) select(null);
    },
    /** Selects the next cell that can be typed into, in this row or the one below it. */
    selectNext: (columns: readonly DataGridColumn[], rows: readonly GridRow[]): void => {
      if (!selected) return;
      const [rowId, columnKey] = selected;
      const position = columns.findIndex(({ key }) => key === columnKey);
      const isTyped = ({ editable, type, cellRenderer }: DataGridColumn) =>
        editable && !cellRenderer && type !== "select" && type !== "datetime";
      const next = columns.slice(position + 1).find(isTyped);
      if (next) return select([rowId, next.key]);
      const below = rows[rows.findIndex(({ id }) => id === rowId) + 1];
      const first = columns.find(isTyped);
      select(below && first ? [below.id, first.key] : null);
    },
  };
};
