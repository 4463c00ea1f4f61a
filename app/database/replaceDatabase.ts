import { logDb } from "../core/logging";
import { files } from "../platform/files";
import { type SqlDatabase, type SqlRow, sqlite, type SqlStatement } from "../platform/sqlite";
import { type Entity, entities, type RowOf } from "./entities";
import { backupDB } from "./files";
import { openFile, releaseFile } from "./openFiles";
import { getEstatePath } from "./paths";
import { insertRows } from "./rows";
import { valueWithout } from "./serverRows";
import { matchKeys, quoteName } from "./sql";

/**
 * Unsent rows by table. All values are texts or numbers, so they can be stored as JSON until the new database exists.
 */
type UnsentRows = Readonly<Record<string, readonly SqlRow[]>>;

/**
 * Each read is tried with and without an index: they lie in different places of the file, and often only one is
 * damaged.
 */
const WAYS = ["", "NOT INDEXED"] as const;

async function select(
  source: SqlDatabase,
  table: string,
  rest = "",
  params: SqlStatement[1] = [],
): Promise<readonly SqlRow[] | undefined> {
  for (const way of WAYS)
    try {
      const [result] = await source.batch([[`SELECT * FROM ${quoteName(table)} ${way} ${rest}`, params]]);
      return result?.rows;
    } catch (error) {
      // The database was never set up, or comes from a version without this table.
      if (String(error).includes("no such table")) return [];
      // The second way may avoid the damaged place.
    }
  return undefined;
}

/** Gives null for each row that can't be read. */
async function readMarked(
  source: SqlDatabase,
  entity: Entity,
  itemIds: readonly string[],
): Promise<readonly (SqlRow | null)[]> {
  const keys = itemIds.map((itemId) => {
    const values = itemId.split(":");
    return Object.fromEntries(entity.primaryKeys.map((key, at) => [key, values[at] ?? null]));
  });
  const match = matchKeys(entity.primaryKeys, keys);
  const rows = await select(source, entity.tableName, `WHERE ${match.sql}`, match.params);
  if (rows) return rows;
  if (itemIds.length < 2) return [null];
  // Reads each half alone, so that one unreadable row doesn't cost the others.
  const middle = Math.floor(itemIds.length / 2);
  return [
    ...(await readMarked(source, entity, itemIds.slice(0, middle))),
    ...(await readMarked(source, entity, itemIds.slice(middle))),
  ];
}

/**
 * SQL to find unsent rows when the marks can't be read: such a row has no time from the server, or was changed after
 * it.
 */
const seemsUnsent = ({ columns }: Entity): string =>
  columns.some(({ name }) => name === "updateTime")
    ? "syncedTime IS NULL OR updateTime > syncedTime"
    : "syncedTime IS NULL";

interface Unsent {
  readonly unsent: UnsentRows;
  /** Whether these are certainly all. */
  readonly isComplete: boolean;
}

async function readUnsent(source: SqlDatabase): Promise<Unsent> {
  // In this order SQLite reads the marks from their index alone.
  const marks = await select(source, "DirtyEvent", "ORDER BY tableName, itemId");
  let isComplete = marks !== undefined;
  const unsent: Record<string, readonly SqlRow[]> = {};
  for (const entity of Object.values<Entity>(entities)) {
    if (!entity.syncUp) continue;
    const table = entity.tableName;
    const itemIds = marks?.filter((mark) => mark.tableName === table).map((mark) => String(mark.itemId));
    if (itemIds?.length === 0) continue;
    const found = itemIds
      ? await readMarked(source, entity, itemIds)
      : ((await select(source, table, `WHERE ${seemsUnsent(entity)}`)) ?? []);
    const rows = found.filter((row) => row !== null);
    if (rows.length > 0) unsent[table] = rows;
    const lost = found.length - rows.length;
    if (lost === 0) continue;
    isComplete = false;
    logDb.error("UNSENT_ROWS_LOST", undefined, { tableName: table, count: lost });
  }
  // The server may know these files, but only this device has the pictures and knows where they are.
  const pictures = await select(source, "File", "WHERE uploaded = 0 AND local IS NOT NULL");
  const files = new Map([...(pictures ?? []), ...(unsent.File ?? [])].map((row) => [row.id, row]));
  return {
    unsent: { ...unsent, File: [...files.values()] },
    isComplete: isComplete && pictures !== undefined,
  };
}

/** Whether the database has been set up, and with it has taken over what the one before it left. */
const isSetUp = async (source: SqlDatabase): Promise<boolean> =>
  ((await select(source, "Migration", "LIMIT 1")) ?? []).length > 0;

async function tryToRead<Result>(
  fileName: string,
  read: (source: SqlDatabase) => Promise<Result>,
): Promise<Result | undefined> {
  try {
    // A browser that has just ended the engine refuses a whole file once.
    return await read(await openFile(fileName).catch(() => openFile(fileName)));
  } catch (error) {
    logDb.error("DATABASE_NOT_READABLE", error, { file: fileName });
    return undefined;
  } finally {
    await releaseFile(fileName);
  }
}

/** What a database leaves to the next one of its name. */
interface Estate extends Unsent {
  readonly isDamaged: boolean;
  /** The migrations whose new columns have their values in these rows. Without them all have. */
  readonly migrations?: readonly unknown[];
}

/** Whether the rows of an earlier database are still kept, since this one could never be written. */
const isStillKept = async (fileName: string): Promise<boolean> =>
  (await files.exists(getEstatePath(fileName))) && !(await tryToRead(fileName, isSetUp));

/**
 * Sets a database aside. Its unsent rows are kept for the new database, as far as they can be read. The server has the
 * rest.
 */
export async function replaceDatabase(fileName: string, isDamaged: boolean): Promise<void> {
  if ((await sqlite.exists(fileName)) && !(await isStillKept(fileName))) {
    const read = await tryToRead(fileName, async (source) => ({
      ...(await readUnsent(source)),
      migrations: (await select(source, "Migration", "WHERE syncTime IS NOT NULL"))?.map(({ name }) => name),
    }));
    const found = read ?? { unsent: {}, isComplete: false };
    const estate: Estate = { ...found, isDamaged: isDamaged || !found.isComplete };
    // If this fails, the old file stays where it is: nothing else has these rows.
    await files.write(getEstatePath(fileName), JSON.stringify(estate));
    const counts = Object.entries(estate.unsent).map(([table, rows]) => [table, rows.length]);
    logDb("DATABASE_REPLACED", {
      file: fileName,
      isDamaged: estate.isDamaged,
      isComplete: estate.isComplete,
      json: JSON.stringify(Object.fromEntries(counts)),
    });
  }
  await backupDB(fileName, true);
}

/** The row with today's columns, since the old database may come from an older version. */
const fitting = (row: SqlRow, { columns }: Entity) =>
  Object.fromEntries(
    columns.map((column) => {
      const value = row[column.name];
      const isMissing = value === undefined || (value === null && !column.nullable);
      return [column.name, isMissing ? valueWithout(column) : value];
    }),
  ) as RowOf<Entity>;

/** Whether a database replaces a damaged one, and certainly has all unsent changes of that or may lack some. */
export type Replacement = false | "ALL_KEPT" | "SOME_LOST";

interface Inheritance {
  /** Inserts the unsent rows of the old database, with their marks. */
  readonly statements: readonly SqlStatement[];
  readonly replacesDamaged: Replacement;
  /** Whether these rows lack the values of columns that the migration has added. */
  readonly lacks: (migration: string) => boolean;
  /** Deletes the kept rows. Called when they are in the new database. */
  readonly settle: () => Promise<void>;
}

export async function findInheritance(fileName: string): Promise<Inheritance | undefined> {
  const path = getEstatePath(fileName);
  if (!(await files.exists(path))) return undefined;
  const { isDamaged, isComplete, unsent, migrations } = JSON.parse(await files.readText(path)) as Estate;
  const statements = Object.values<Entity>(entities).flatMap((entity) =>
    insertRows(
      entity,
      (unsent[entity.tableName] ?? []).map((row) => fitting(row, entity)),
    ),
  );
  const lacks = (migration: string) => migrations !== undefined && !migrations.includes(migration);
  const replacesDamaged = isDamaged && (isComplete ? "ALL_KEPT" : "SOME_LOST");
  return { statements, replacesDamaged, lacks, settle: () => files.remove(path) };
}
