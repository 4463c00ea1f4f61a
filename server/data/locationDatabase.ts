import { DatabaseSync, type SQLInputValue, type StatementSync } from "node:sqlite";
import { quoteName, quoteNames } from "../../app/database/sql";
import { createIndexSql, createTableSql } from "../../app/database/tableSql";
import { CHANGE_TIME, completeRow, findTooLarge, type Row, type SyncedTable, syncedTables } from "./tables";
import { VersionClock } from "./versionClock";

const VERSIONS = `
  CREATE TABLE IF NOT EXISTS RowHistory (
    tableName TEXT NOT NULL, itemId TEXT NOT NULL, time INTEGER NOT NULL, replacedTime INTEGER NOT NULL,
    position INTEGER NOT NULL, row TEXT NOT NULL
  );
  CREATE INDEX IF NOT EXISTS RowHistory_item ON RowHistory (tableName, itemId, time);
  CREATE TABLE IF NOT EXISTS ReceivedRow (
    deviceId TEXT NOT NULL, tableName TEXT NOT NULL, itemId TEXT NOT NULL, startedFrom INTEGER NOT NULL,
    row TEXT NOT NULL, PRIMARY KEY (deviceId, tableName, itemId)
  ) WITHOUT ROWID;
  CREATE INDEX IF NOT EXISTS ReceivedRow_item ON ReceivedRow (itemId);
`;

/** For data that devices have no table for. Each record is one JSON text. */
const RECORDS =
  "CREATE TABLE IF NOT EXISTS ServerRecord (type TEXT, id TEXT, body TEXT NOT NULL, PRIMARY KEY (type, id))";

/** Processes that run are looked for at every request. Devices keep few that have ended, and need no index. */
const RUNNING =
  "CREATE INDEX IF NOT EXISTS WorkflowInstance_running ON WorkflowInstance (id) WHERE endTime IS NULL";

const columnList = ({ entity }: SyncedTable) => quoteNames(entity.columns.map(({ name }) => name));
const keyCondition = ({ entity }: SyncedTable) =>
  entity.primaryKeys.map((key) => `${quoteName(key)} = ?`).join(" AND ");

function requireReadable(table: SyncedTable, values: Row): void {
  const tooLarge = findTooLarge(table, values);
  if (tooLarge !== undefined) throw new RangeError(`"${table.name}.${tooLarge}" is too large`);
}

/**
 * One location's tables, declared as on its devices. Rows are never deleted, so their order in the file is stable.
 * Replaced versions of rows stay, to tell what a device had before somebody changed a row there.
 */
export class LocationDatabase {
  readonly sql: DatabaseSync;
  readonly clock: VersionClock;
  readonly #statements = new Map<string, StatementSync>();

  constructor(file: string, now: () => number) {
    this.sql = new DatabaseSync(file);
    // The engine makes no indexes by itself, as on devices: with many lists, each answer would wait for them.
    this.sql.exec("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA automatic_index = OFF;");
    this.transaction(() => this.#createTables());
    this.clock = new VersionClock(this.sql, now);
  }

  close(): void {
    this.sql.close();
  }

  /** Writes everything or nothing. Inside another transaction it joins that one. */
  transaction<T>(work: () => T): T {
    if (this.sql.isTransaction) return work();
    this.sql.exec("BEGIN IMMEDIATE");
    try {
      const result = work();
      this.sql.exec("COMMIT");
      return result;
    } catch (error) {
      this.sql.exec("ROLLBACK");
      throw error;
    }
  }

  /** Keeps compiled statements, so that each text is compiled only once. */
  prepare(sql: string): StatementSync {
    let statement = this.#statements.get(sql);
    if (!statement) this.#statements.set(sql, (statement = this.sql.prepare(sql)));
    return statement;
  }

  query(sql: string, ...values: readonly SQLInputValue[]): readonly Row[] {
    return this.prepare(sql).all(...values) as unknown as readonly Row[];
  }

  find(table: SyncedTable, row: Row): Row | undefined {
    const sql = `SELECT ${columnList(table)} FROM ${quoteName(table.name)} WHERE ${keyCondition(table)}`;
    return this.query(sql, ...table.entity.primaryKeys.map((key) => row[key] ?? null))[0];
  }

  /** Columns left out get their declared defaults. Gives the row as it stands then. */
  insert(table: SyncedTable, values: Row, time: number): Row {
    const row: Row = { ...completeRow(table, values), [CHANGE_TIME]: time };
    requireReadable(table, row);
    const names = table.entity.columns.map(({ name }) => name);
    const sql = `INSERT INTO ${quoteName(table.name)} (${quoteNames(names)}) VALUES (${names.map(() => "?").join(", ")})`;
    this.prepare(sql).run(...names.map((name) => row[name] ?? null));
    return row;
  }

  /** `current` is the row as it stands. An empty set of changes still sends the row to every device again. */
  update(table: SyncedTable, current: Row, changes: Row, time: number): void {
    requireReadable(table, changes);
    const keys = table.entity.primaryKeys.map((key) => current[key] ?? null);
    const names = [...Object.keys(changes), CHANGE_TIME];
    if (current[CHANGE_TIME] !== time)
      this.prepare(
        `INSERT INTO RowHistory (tableName, itemId, time, replacedTime, position, row)
         SELECT ?, ?, ?, ?, rowid, ? FROM ${quoteName(table.name)} WHERE ${keyCondition(table)}`,
      ).run(
        table.name,
        table.entity.getDirtyItemId(current),
        current[CHANGE_TIME] ?? 0,
        time,
        JSON.stringify(current),
        ...keys,
      );
    const assignments = names.map((name) => `${quoteName(name)} = ?`).join(", ");
    this.prepare(`UPDATE ${quoteName(table.name)} SET ${assignments} WHERE ${keyCondition(table)}`).run(
      ...Object.values(changes),
      time,
      ...keys,
    );
  }

  /** The row as it stood at a time; nothing when it did not exist yet. */
  versionAt(table: SyncedTable, current: Row, time: number): Row | undefined {
    if (Number(current[CHANGE_TIME] ?? 0) <= time) return current;
    const stored = this.query(
      "SELECT row FROM RowHistory WHERE tableName = ? AND itemId = ? AND time <= ? ORDER BY time DESC, rowid DESC LIMIT 1",
      table.name,
      table.entity.getDirtyItemId(current),
      time,
    )[0];
    return stored && (JSON.parse(String(stored.row)) as Row);
  }

  /** Adds missing tables and columns, so that data of an older server can still be used. */
  #createTables(): void {
    this.sql.exec(VERSIONS);
    this.sql.exec(RECORDS);
    for (const { name, entity } of syncedTables.values()) {
      const existing = this.sql.prepare("SELECT name FROM pragma_table_info(?)").all(name);
      if (existing.length === 0) this.sql.exec(createTableSql(entity));
      const known = new Set(existing.map((column) => column.name));
      for (const column of existing.length === 0 ? [] : entity.columns)
        if (!known.has(column.name))
          this.sql.exec(`ALTER TABLE ${quoteName(name)} ADD COLUMN ${quoteName(column.name)} ${column.type}`);
      for (const index of entity.indexes) this.sql.exec(createIndexSql(name, index));
      this.sql.exec(createIndexSql(name, { name: `${name}_${CHANGE_TIME}`, columns: [CHANGE_TIME] }));
    }
    this.sql.exec(RUNNING);
  }
}
