import { isDeepStrictEqual } from "node:util";
import { ANSWER_TOO_LATE } from "../../app/core/constants";
import type { RefusedRecord } from "../../app/http/syncHttpClient";
import type { LocationDatabase } from "../data/locationDatabase";
import { RowChanges } from "../data/rowChanges";
import { CHANGE_TIME, type Row, type SyncedTable } from "../data/tables";
import { findChanges } from "./answerColumns";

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

/** The versions of an answer that meet when a device sends one. */
export interface AnswerVersions extends SentRow {
  readonly table: SyncedTable;
  readonly itemId: string;
  /** The row as it stands on the server. */
  readonly current: Row;
  /** The row as the device had it before its change. */
  readonly before: Row | undefined;
}

export interface GivenAnswer {
  readonly table: SyncedTable;
  readonly itemId: string;
  readonly answer: Row;
}

/** Takes in the rows that one device sends at once. */
export class Intake extends RowChanges {
  readonly #atEnd: (() => void)[] = [];

  constructor(
    database: LocationDatabase,
    readonly deviceId: string,
    /** Up to when the device has received everything. */
    readonly lastSync = Infinity,
  ) {
    super(database);
  }

  /** What a device sent last of a row (`kind` is its table), or a note of another kind about it. */
  recall(kind: string, itemId: string, deviceId = this.deviceId): SentRow | undefined {
    const [stored] = this.database.query(
      "SELECT startedFrom, row FROM ReceivedRow WHERE deviceId = ? AND tableName = ? AND itemId = ?",
      deviceId,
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

  /** Changes a stored row into another version of it, if they differ. */
  adapt(table: SyncedTable, stored: Row, row: Row): void {
    const changes = findChanges(stored, row);
    if (Object.keys(changes).length > 0) this.update(table, stored, changes);
  }

  /** Has something done once all rows are taken in, since related rows come in any order. */
  atEnd(work: () => void): void {
    this.#atEnd.push(work);
  }

  end(): void {
    for (const work of this.#atEnd) work();
  }

  /** Has the person told, on the device with the answer, why it doesn't count. */
  noteUntold(
    { table, itemId, answer }: GivenAnswer,
    { reason = ANSWER_TOO_LATE, deviceId = this.deviceId } = {},
  ): void {
    const row = { table: table.name, itemId, reason, personId: answer.personId ?? null };
    this.remember(UNTOLD, itemId, { row, startedFrom: 0 }, deviceId);
  }

  /** Whether the device sends a row again that is stored already. */
  private hasTaken(table: SyncedTable, { [CHANGE_TIME]: version, ...row }: Row): boolean {
    const last = this.recall(table.name, table.entity.getDirtyItemId(row));
    return last?.startedFrom === Number(version ?? 0) && isDeepStrictEqual(last.row, row);
  }

  /** Forgets refusals that the device was told of. When it repeats rows it never heard the reply, so they stay. */
  forgetTold(sent: readonly ReceivedRows[]): void {
    const told = `FROM ReceivedRow WHERE deviceId = ? AND tableName = '${UNTOLD}' AND startedFrom = ${TOLD}`;
    if (this.database.query(`SELECT 1 ${told} LIMIT 1`, this.deviceId).length === 0) return;
    if (sent.some(({ table, rows }) => rows.some((row) => this.hasTaken(table, row)))) return;
    this.database.prepare(`DELETE ${told}`).run(this.deviceId);
  }

  /** Refused answers that this device's people have not heard of yet. */
  tellUntold(): readonly RefusedRecord[] {
    const untold = this.database.query(
      `UPDATE ReceivedRow SET startedFrom = ${TOLD} WHERE deviceId = ? AND tableName = '${UNTOLD}' RETURNING row`,
      this.deviceId,
    );
    return untold.map(({ row }) => JSON.parse(String(row)) as RefusedRecord);
  }
}

const UNTOLD = "Untold";
/** Marks a refusal as told, in the column that has the version of a row. */
const TOLD = 1;
