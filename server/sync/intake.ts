import { isDeepStrictEqual } from "node:util";
import type { RefusedRecord } from "../../app/http/syncHttpClient";
import type { LocationDatabase } from "../data/locationDatabase";
import { RowChanges } from "../data/rowChanges";
import { CHANGE_TIME, type Row, type SyncedTable } from "../data/tables";

/** Rows of one table as a device sent them, checked against the declarations. */
export interface ReceivedRows {
  readonly table: SyncedTable;
  readonly rows: readonly Row[];
}

/** A row as a device sent it. */
export interface SentRow {
  readonly row: Row;
  /** The version that the device had before its change. */
  readonly startedFrom: number;
}

/** Takes in what one device sends at once. */
export class Intake extends RowChanges {
  constructor(
    database: LocationDatabase,
    readonly deviceId: string,
  ) {
    super(database);
  }

  /** What the device sent last of a row, by the name of its table, or what was noted about it beside. */
  recall(kind: string, itemId: string): SentRow | undefined {
    const [stored] = this.database.query(
      "SELECT startedFrom, row FROM ReceivedRow WHERE deviceId = ? AND tableName = ? AND itemId = ?",
      this.deviceId,
      kind,
      itemId,
    );
    return stored && { startedFrom: Number(stored.startedFrom), row: JSON.parse(String(stored.row)) as Row };
  }

  remember(kind: string, itemId: string, { row, startedFrom }: SentRow, deviceId = this.deviceId): void {
    this.database
      .prepare(
        "INSERT OR REPLACE INTO ReceivedRow (deviceId, tableName, itemId, startedFrom, row) VALUES (?, ?, ?, ?, ?)",
      )
      .run(deviceId, kind, itemId, startedFrom, JSON.stringify(row));
  }

  forget(kind: string, itemId: string): void {
    this.database
      .prepare("DELETE FROM ReceivedRow WHERE deviceId = ? AND tableName = ? AND itemId = ?")
      .run(this.deviceId, kind, itemId);
  }

  /** Whether the device sends a row once more, just as it stands here. */
  private hasTaken(table: SyncedTable, { [CHANGE_TIME]: version, ...row }: Row): boolean {
    const last = this.recall(table.name, table.entity.getDirtyItemId(row));
    return last?.startedFrom === Number(version ?? 0) && isDeepStrictEqual(last.row, row);
  }

  /** Forgets what the device was told, unless it repeats itself: then it never heard the reply. */
  forgetTold(sent: readonly ReceivedRows[]): void {
    const told = `FROM ReceivedRow WHERE deviceId = ? AND tableName = '${UNTOLD}' AND startedFrom = ${TOLD}`;
    if (this.database.query(`SELECT 1 ${told} LIMIT 1`, this.deviceId).length === 0) return;
    if (sent.some(({ table, rows }) => rows.some((row) => this.hasTaken(table, row)))) return;
    this.database.prepare(`DELETE ${told}`).run(this.deviceId);
  }

  /** Answers of this device's people that do not stand, for them to hear of it. */
  tellUntold(): readonly RefusedRecord[] {
    const untold = this.database.query(
      `UPDATE ReceivedRow SET startedFrom = ${TOLD} WHERE deviceId = ? AND tableName = '${UNTOLD}' RETURNING row`,
      this.deviceId,
    );
    return untold.map(({ row }) => JSON.parse(String(row)) as RefusedRecord);
  }
}

export const UNTOLD = "Untold";
/** In place of a version, which such a note doesn't have. */
const TOLD = 1;
