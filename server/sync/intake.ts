import type { RefusedRecord } from "../../app/http/syncHttpClient";
import type { LocationDatabase } from "../data/locationDatabase";
import { RowChanges } from "../data/rowChanges";
import type { Row } from "../data/tables";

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

  /** Answers of this device's people that do not stand, for them to hear of it. */
  takeUntold(): readonly RefusedRecord[] {
    const untold = this.database.query(
      `DELETE FROM ReceivedRow WHERE deviceId = ? AND tableName = '${UNTOLD}' RETURNING row`,
      this.deviceId,
    );
    return untold.map(({ row }) => JSON.parse(String(row)) as RefusedRecord);
  }
}

export const UNTOLD = "Untold";
