import type { Database, PreparedStatement, WasmPointer } from "@sqlite.org/sqlite-wasm";
import type { Pool } from "./pool.web";
import type { PackedResult } from "./protocol.web";
import { openingSql } from "./settings";
import type { Durability, ManyRows, SqlStatement, SqlValue } from "./types";

const KEPT_STATEMENTS = 500;

interface StepFunctions {
  sqlite3_step(statement: WasmPointer): number;
  sqlite3_reset(statement: WasmPointer): number;
}

/** One open file in the worker. Everything here runs at once, so no two callers can mix. */
export class WebDatabase {
  private readonly handle: Database;
  private readonly prepared = new Map<string, PreparedStatement>();
  private durability: Durability | undefined;

  constructor(
    private readonly pool: Pool,
    name: string,
  ) {
    const isNew = !pool.files.getFileNames().includes(`/${name}`);
    this.handle = new pool.files.OpfsSAHPoolDb(`/${name}`);
    try {
      this.handle.exec(openingSql(isNew));
    } catch (error) {
      this.handle.close();
      throw error;
    }
  }

  batch(statements: readonly SqlStatement[], durability: Durability): readonly PackedResult[] {
    this.setDurability(durability);
    if (statements.length === 1) return statements.map((statement) => this.run(statement));
    return this.transaction(() => statements.map((statement) => this.run(statement)));
  }

  writeRows(batches: readonly ManyRows[], durability: Durability): readonly number[] {
    this.setDurability(durability);
    const countChanges = () => this.pool.engine.capi.sqlite3_total_changes(this.handle);
    return this.transaction(() =>
      batches.map(({ sql, rows }) => {
        const before = countChanges();
        this.runForEach(this.prepare(sql), rows);
        return countChanges() - before;
      }),
    );
  }

  /** Moves everything from the log into the main file, so that this file can be copied alone. */
  foldLogIn(): void {
    this.handle.exec("PRAGMA wal_checkpoint(TRUNCATE)");
  }

  close(): void {
    this.forgetStatements();
    this.handle.close();
  }

  private setDurability(durability: Durability): void {
    if (durability === this.durability) return;
    this.handle.exec(`PRAGMA synchronous = ${durability}`);
    this.durability = durability;
  }

  private transaction<T>(work: () => T): T {
    this.handle.exec("BEGIN IMMEDIATE");
    try {
      const result = work();
      this.handle.exec("COMMIT");
      return result;
    } catch (error) {
      // Some failures, a full disk among them, have already ended the transaction.
      if (!this.pool.engine.capi.sqlite3_get_autocommit(this.handle)) this.handle.exec("ROLLBACK");
      throw error;
    }
  }

  private runForEach(statement: PreparedStatement, rows: ManyRows["rows"]): void {
    const { bindRow, engine } = this.pool;
    const functions: StepFunctions = engine.wasm.exports;
    const pointer = statement.pointer ?? 0;
    try {
      for (const row of rows) {
        bindRow(pointer, row);
        const code = functions.sqlite3_step(pointer);
        if (code !== engine.capi.SQLITE_DONE) this.handle.checkRc(code);
        functions.sqlite3_reset(pointer);
      }
    } finally {
      statement.reset(true);
    }
  }

  private run([sql, params = []]: SqlStatement): PackedResult {
    const { capi } = this.pool.engine;
    const statement = this.prepare(sql);
    try {
      if (params.length > 0) statement.bind([...params]);
      const values: SqlValue[] = [];
      let columns: readonly string[] = [];
      const pointer = statement.pointer ?? 0;
      while (statement.step()) {
        // The names of the columns are sure only now: the first step notices a changed table.
        if (values.length === 0) columns = statement.getColumnNames();
        for (let at = 0; at < columns.length; at++) values.push(this.pool.readColumn(pointer, at));
      }
      const rowsAffected = capi.sqlite3_stmt_readonly(statement) ? 0 : capi.sqlite3_changes(this.handle);
      return { columns, values, rowsAffected };
    } finally {
      statement.reset(params.length > 0);
    }
  }

  private prepare(sql: string): PreparedStatement {
    const known = this.prepared.get(sql);
    if (known) return known;
    if (this.prepared.size >= KEPT_STATEMENTS) this.forgetStatements();
    const statement = this.handle.prepare(sql);
    this.prepared.set(sql, statement);
    return statement;
  }

  private forgetStatements(): void {
    for (const statement of this.prepared.values()) statement.finalize();
    this.prepared.clear();
  }
}
