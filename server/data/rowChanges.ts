import type { TableRows } from "../../app/http/syncHttpClient";
import type { LocationDatabase } from "./locationDatabase";
import { announcementOf, CHANGE_TIME, type Row, type SyncedTable } from "./tables";

interface Change {
  readonly row: Row;
  /** Nothing when the row is new. */
  readonly before: Row | undefined;
}

/** Writes rows that belong together, and collects those that the location's devices have to receive. */
export class RowChanges {
  readonly time: number;
  readonly #changed = new Map<SyncedTable, Map<string, Change>>();

  constructor(readonly database: LocationDatabase) {
    this.time = database.clock.change();
  }

  insert(table: SyncedTable, values: Row): void {
    this.#announce(table, this.database.insert(table, values, this.time));
  }

  /** Without changes the row is sent to every device again. */
  update(table: SyncedTable, current: Row, changes: Row): void {
    this.database.update(table, current, changes, this.time);
    this.#announce(table, { ...current, ...changes, [CHANGE_TIME]: this.time }, current);
  }

  /** The row as it stood before all these changes; nothing when it did not exist yet. */
  before(table: SyncedTable, row: Row): Row | undefined {
    const change = this.#changed.get(table)?.get(table.entity.getDirtyItemId(row));
    return change ? change.before : row;
  }

  changed(): readonly TableRows[] {
    return [...this.#changed].map(([table, rows]) =>
      announcementOf(
        table,
        Array.from(rows.values(), ({ row }) => row),
      ),
    );
  }

  #announce(table: SyncedTable, row: Row, current?: Row): void {
    const rows = this.#changed.get(table) ?? new Map<string, Change>();
    const id = table.entity.getDirtyItemId(row);
    const { before } = rows.get(id) ?? { before: current };
    this.#changed.set(table, rows.set(id, { row, before }));
  }
}
