import { existsSync } from "node:fs";
import { copyFile, readdir, readFile, rename, rm } from "node:fs/promises";
import { join } from "node:path";
import { DatabaseSync, type StatementSync } from "node:sqlite";
import { dataFolder } from "../dataFolder";
import { beforeStorage } from "../faults";
import { createError, kindOfCode } from "./failures";
import { checkName, COMPANIONS, isCompanion, UNFINISHED_COPY } from "./names";
import { openingSql } from "./settings";
import {
  DatabaseInUseError,
  type Durability,
  type ManyRows,
  type SqlDatabase,
  type Sqlite,
  type SqlResult,
  type SqlRow,
  type SqlStatement,
  type SqlValue,
} from "./types";

export * from "./types";

const pathOf = (name: string) => join(dataFolder("databases"), checkName(name));
const KEPT_STATEMENTS = 500;

/** Whether JSON that a subquery gives is still JSON to the function around it, and no text. Newer versions differ. */
export const SUBQUERIES_KEEP_JSON = true;

interface Prepared {
  readonly statement: StatementSync;
  readonly givesRows: boolean;
  readonly changesRows: boolean;
  readonly changesColumns: boolean;
}

/** Names the failures that a person can do something about. */
function attempt<T>(work: () => T): T {
  try {
    return work();
  } catch (error) {
    const kind = error instanceof Error && "errcode" in error ? kindOfCode(Number(error.errcode)) : undefined;
    throw kind ? createError(kind, (error as Error).message, error) : error;
  }
}

function openEngine(name: string): DatabaseSync {
  const isNew = !existsSync(pathOf(name));
  const engine = new DatabaseSync(pathOf(name), { enableForeignKeyConstraints: false });
  try {
    attempt(() => engine.exec(openingSql(isNew)));
    return engine;
  } catch (error) {
    engine.close();
    throw error;
  }
}

/** Whole numbers above 2^53 come as the nearest ones, as they do elsewhere. That takes several times as long. */
function readLargeNumbers(statement: StatementSync, params: readonly SqlValue[]): readonly SqlRow[] {
  statement.setReadBigInts(true);
  const rows = statement.all(...params);
  statement.setReadBigInts(false);
  return rows.map((row) =>
    Object.fromEntries(
      Object.entries(row).map(([name, value]) => [name, typeof value === "bigint" ? Number(value) : value]),
    ),
  );
}

function readRows({ statement, changesRows }: Prepared, params: readonly SqlValue[]): readonly SqlRow[] {
  // Such a statement must not run twice: when the engine refuses to give a large number, it has written already.
  if (changesRows) return readLargeNumbers(statement, params);
  try {
    return statement.all(...params) as SqlRow[];
  } catch (error) {
    if (error instanceof RangeError) return readLargeNumbers(statement, params);
    throw error;
  }
}

class NodeDatabase implements SqlDatabase {
  private readonly engine: DatabaseSync;
  private readonly prepared = new Map<string, Prepared>();
  private durability: Durability | undefined;

  constructor(
    private readonly name: string,
    private readonly onClose: () => void,
  ) {
    this.engine = openEngine(name);
  }

  // The engine works at once, so each call runs whole before the next one starts.
  async batch(
    statements: readonly SqlStatement[],
    durability: Durability = "FULL",
  ): Promise<readonly SqlResult[]> {
    beforeStorage(`sqlite ${this.name}`);
    const run = () => statements.map((statement) => this.run(statement));
    return attempt(() => {
      this.setDurability(durability);
      return statements.length === 1 ? run() : this.transaction(run);
    });
  }

  async writeRows(batches: readonly ManyRows[], durability: Durability = "FULL"): Promise<readonly number[]> {
    beforeStorage(`sqlite ${this.name}`);
    const write = ({ sql, rows }: ManyRows) => {
      const { statement } = this.prepare(sql);
      let affected = 0;
      for (const row of rows) affected += Number(statement.run(...row).changes);
      return affected;
    };
    return attempt(() => {
      this.setDurability(durability);
      return this.transaction(() => batches.map(write));
    });
  }

  async copyTo(name: string): Promise<void> {
    const target = closedPath(name);
    await removeFiles(target);
    attempt(() => this.engine.prepare("VACUUM INTO ?").run(target + UNFINISHED_COPY));
    await rename(target + UNFINISHED_COPY, target);
  }

  async close(): Promise<void> {
    if (!this.engine.isOpen) return;
    this.prepared.clear();
    this.engine.close();
    this.onClose();
  }

  private setDurability(durability: Durability): void {
    if (durability === this.durability) return;
    this.engine.exec(`PRAGMA synchronous = ${durability}`);
    this.durability = durability;
  }

  private transaction<T>(work: () => T): T {
    this.engine.exec("BEGIN IMMEDIATE");
    try {
      const result = work();
      this.engine.exec("COMMIT");
      return result;
    } catch (error) {
      // Some failures, a full disk among them, have already ended the transaction.
      if (this.engine.isTransaction) this.engine.exec("ROLLBACK");
      throw error;
    }
  }

  private run([sql, params = []]: SqlStatement): SqlResult {
    const prepared = this.prepare(sql);
    if (!prepared.givesRows) {
      const { changes } = prepared.statement.run(...params);
      // Node before 24.20 gives the next rows without a new column.
      if (prepared.changesColumns) this.prepared.clear();
      return { rows: [], rowsAffected: Number(changes) };
    }
    const rows = readRows(prepared, params);
    return { rows, rowsAffected: prepared.changesRows ? rows.length : 0 };
  }

  private prepare(sql: string): Prepared {
    const known = this.prepared.get(sql);
    if (known) return known;
    const statement = this.engine.prepare(sql);
    const made = {
      statement,
      givesRows: statement.columns().length > 0,
      changesRows: /\breturning\b/i.test(sql),
      changesColumns: /^\s*alter\b/i.test(sql),
    };
    if (this.prepared.size >= KEPT_STATEMENTS) this.prepared.clear();
    this.prepared.set(sql, made);
    return made;
  }
}

const open = new Map<string, NodeDatabase>();

function closedPath(name: string): string {
  if (open.has(name)) throw new DatabaseInUseError(`${name} is open`);
  return pathOf(name);
}

async function removeFiles(path: string): Promise<void> {
  // The database last: cut off before that, the next removal still finds it in the list.
  for (const ending of [UNFINISHED_COPY, ...COMPANIONS, ""]) await rm(path + ending, { force: true });
}

/** Brings into the file what a killed process left in its log. A damaged file is left as it lies. */
function foldLogIn(name: string): void {
  if (!existsSync(`${pathOf(name)}-wal`)) return;
  try {
    openEngine(name).close();
  } catch (error) {
    if (error instanceof DatabaseInUseError) throw error;
  }
}

export const sqlite: Sqlite = {
  async open(name) {
    const known = open.get(name);
    if (known) return known;
    const database = new NodeDatabase(name, () => open.delete(name));
    open.set(name, database);
    return database;
  },
  async list() {
    return (await readdir(dataFolder("databases"))).filter((name) => !isCompanion(name)).sort();
  },
  exists: async (name) => existsSync(pathOf(name)),
  async move(from, to) {
    const [source, target] = [closedPath(from), closedPath(to)];
    await removeFiles(target);
    for (const ending of [...COMPANIONS, ""])
      if (existsSync(source + ending)) await rename(source + ending, target + ending);
  },
  async copy(from, to) {
    const [source, target] = [closedPath(from), closedPath(to)];
    await removeFiles(target);
    for (const ending of [...COMPANIONS, ""])
      if (existsSync(source + ending)) await copyFile(source + ending, target + ending);
  },
  remove: async (name) => removeFiles(closedPath(name)),
  async bytes(name) {
    const path = closedPath(name);
    foldLogIn(name);
    return new Uint8Array(await readFile(path));
  },
};
