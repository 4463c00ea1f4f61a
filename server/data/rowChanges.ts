import type { TableRows } from "../../app/http/syncHttpClient";
import type { LocationDatabase } from "./locationDatabase";
import { announcementOf, CHANGE_TIME, type Row, type SyncedTable } from "./tables";

/** Writes rows that belong together, and collects those that the location's devices have to receive. */
export class RowChanges {
  readonly time: number;
  readonly #changed = new Map<SyncedTable, Map<string, Row>>();

  constructor(readonly database: LocationDatabase) {
    this.time = database.clock.change();
  }

  insert(table: SyncedTable, values: Row): void {
    this.#announce(table, this.database.insert(table, values, this.time));
  }

  /** Without changes the row is sent to every device again. */
  update(table: SyncedTable, current: Row, changes: Row): void {
    this.database.update(table, current, changes, this.time);
    this.#announce(table, { ...current, ...changes, [CHANGE_TIME]: this.time });
  }

  changed(): readonly TableRows[] {
    return [...this.#changed].map(([table, rows]) => announcementOf(table, [...rows.values()]));
  }

  #announce(table: SyncedTable, row: Row): void {
    const rows = this.#changed.get(table) ?? new Map<string, Row>();
    this.#changed.set(table, rows.set(table.entity.getDirtyItemId(row), row));
  }
}
