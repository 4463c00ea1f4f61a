import { Directory, File } from "expo-file-system";
import {
  defaultDatabaseDirectory,
  openDatabaseAsync,
  type SQLiteDatabase,
  type SQLiteStatement,
} from "expo-sqlite";
import { createError, type FailureKind } from "./failures";
import { packRows } from "./manyRows";
import { checkName, COMPANIONS, isCompanion, UNFINISHED_COPY } from "./names";
import { openingSql } from "./settings";
import {
  DatabaseInUseError,
  type Durability,
  type SqlDatabase,
  type Sqlite,
  type SqlResult,
  type SqlRow,
  type SqlStatement,
  type SqlValue,
} from "./types";

export * from "./types";

const KEPT_STATEMENTS = 500;

/** False is safe with every version of the engine. The system's libraries bring theirs, and may change it. */
export const SUBQUERIES_KEEP_JSON = false;

// Other modules of the platform keep databases of their own in the default folder.
const folderPath = `${String(defaultDatabaseDirectory).replace(/\/*$/, "")}/locations`;
const folder = new Directory(`file://${folderPath}`);
const fileOf = (name: string) => new File(folder, name);

interface Prepared {
  readonly statement: SQLiteStatement;
  readonly givesRows: boolean;
  readonly changesRows: boolean;
}

/** The module tells its failures apart by their text only. */
const KINDS: readonly (readonly [RegExp, FailureKind])[] = [
  [/malformed|not a database/i, "damaged"],
  [/disk is full/i, "full"],
];

/** Names the failures that a person can do something about. */
async function attempt<T>(work: () => Promise<T>): Promise<T> {
  try {
    return await work();
  } catch (error) {
    const message = error instanceof Error ? error.message : String(error);
    const kind = KINDS.find(([text]) => text.test(message))?.[1];
    throw kind ? createError(kind, message, error) : error;
  }
}

class NativeDatabase implements SqlDatabase {
  private readonly prepared = new Map<string, Prepared>();
  private durability: Durability | undefined;
  private last: Promise<unknown> = Promise.resolve();
  private closing: Promise<void> | undefined;

  constructor(
    private readonly handle: SQLiteDatabase,
    private readonly onClose: () => void,
  ) {}

  batch(statements: readonly SqlStatement[], durability: Durability = "FULL"): Promise<readonly SqlResult[]> {
    return this.alone(durability, () => {
      const run = async () => {
        const results: SqlResult[] = [];
        for (const [sql, params = []] of statements) results.push(await this.run(sql, params));
        return results;
      };
      return statements.length === 1 ? run() : this.transaction(run);
    });
  }

  writeRows: SqlDatabase["writeRows"] = (batches, durability = "FULL") =>
    this.alone(durability, () =>
      this.transaction(async () => {
        const counts: number[] = [];
        for (const { sql, runs } of batches.map(packRows)) {
          let affected = 0;
          for (const values of runs) affected += (await this.run(sql, values)).rowsAffected;
          counts.push(affected);
        }
        return counts;
      }),
    );

  copyTo(name: string): Promise<void> {
    return this.alone("FULL", async () => {
      const target = closedName(name);
      removeFiles(target);
      await this.handle.runAsync("VACUUM INTO ?", `${folderPath}/${target}${UNFINISHED_COPY}`);
      await fileOf(target + UNFINISHED_COPY).move(fileOf(target));
    });
  }

  close(): Promise<void> {
    this.closing ??= this.alone(this.durability ?? "FULL", async () => {
      await this.forgetStatements();
      await this.handle.closeAsync();
    }).finally(this.onClose);
    return this.closing;
  }

  /** Statements are sent one by one, so callers wait here for their turn: no two of them can mix. */
  private alone<T>(durability: Durability, work: () => Promise<T>): Promise<T> {
    const run = async () => {
      if (durability !== this.durability) await this.handle.execAsync(`PRAGMA synchronous = ${durability}`);
      this.durability = durability;
      return work();
    };
    const turn = this.last.then(() => attempt(run));
    this.last = turn.catch(() => {});
    return turn;
  }

  private async transaction<T>(work: () => Promise<T>): Promise<T> {
    await this.handle.execAsync("BEGIN IMMEDIATE");
    try {
      const result = await work();
      await this.handle.execAsync("COMMIT");
      return result;
    } catch (error) {
      // Some failures, a full disk among them, have already ended the transaction.
      if (await this.handle.isInTransactionAsync()) await this.handle.execAsync("ROLLBACK");
      throw error;
    }
  }

  private async run(sql: string, params: readonly SqlValue[]): Promise<SqlResult> {
    const { statement, givesRows, changesRows } = await this.prepare(sql);
    const result = await statement.executeAsync<SqlRow>([...params]);
    try {
      if (!givesRows) return { rows: [], rowsAffected: result.changes };
      const rows = await result.getAllAsync();
      return { rows, rowsAffected: changesRows ? rows.length : 0 };
    } finally {
      await result.resetAsync();
    }
  }

  private async prepare(sql: string): Promise<Prepared> {
    const known = this.prepared.get(sql);
    if (known) return known;
    if (this.prepared.size >= KEPT_STATEMENTS) await this.forgetStatements();
    const statement = await this.handle.prepareAsync(sql);
    const made = {
      statement,
      givesRows: (await statement.getColumnNamesAsync()).length > 0,
      changesRows: /\breturning\b/i.test(sql),
    };
    this.prepared.set(sql, made);
    return made;
  }

  private async forgetStatements(): Promise<void> {
    for (const { statement } of this.prepared.values()) await statement.finalizeAsync();
    this.prepared.clear();
  }
}

async function openHandle(name: string): Promise<SQLiteDatabase> {
  folder.create({ intermediates: true, idempotent: true });
  const isNew = !fileOf(name).exists;
  const handle = await openDatabaseAsync(name, { useNewConnection: true }, folderPath);
  try {
    await attempt(() => handle.execAsync(openingSql(isNew)));
    return handle;
  } catch (error) {
    await handle.closeAsync();
    throw error;
  }
}

const open = new Map<string, Promise<SqlDatabase>>();

function closedName(name: string): string {
  if (open.has(checkName(name))) throw new DatabaseInUseError(`${name} is open`);
  return name;
}

function removeFiles(name: string): void {
  // The database last: cut off before that, the next removal still finds it in the list.
  for (const ending of [UNFINISHED_COPY, ...COMPANIONS, ""]) {
    const file = fileOf(name + ending);
    if (file.exists) file.delete();
  }
}

async function transfer(how: "move" | "copy", from: string, to: string): Promise<void> {
  const [source, target] = [closedName(from), closedName(to)];
  removeFiles(target);
  for (const ending of [...COMPANIONS, ""]) {
    const file = fileOf(source + ending);
    if (file.exists) await file[how](fileOf(target + ending));
  }
}

export const sqlite: Sqlite = {
  async open(name) {
    const known = open.get(checkName(name));
    if (known) return known;
    const opening = openHandle(name).then((handle) => new NativeDatabase(handle, () => open.delete(name)));
    open.set(name, opening);
    opening.catch(() => open.delete(name));
    return opening;
  },
  async list() {
    if (!folder.exists) return [];
    const names = folder.list().map((entry) => entry.name);
    return names.filter((name) => !isCompanion(name)).sort();
  },
  exists: async (name) => fileOf(checkName(name)).exists,
  move: (from, to) => transfer("move", from, to),
  copy: (from, to) => transfer("copy", from, to),
  remove: async (name) => removeFiles(closedName(name)),
  async bytes(name) {
    const file = fileOf(closedName(name));
    if (fileOf(`${name}-wal`).exists) {
      // Brings into the file what a killed process left in its log. A damaged file is handed over as it lies.
      await openHandle(name).then(
        (handle) => handle.closeAsync(),
        () => {},
      );
    }
    return file.bytes();
  },
};
