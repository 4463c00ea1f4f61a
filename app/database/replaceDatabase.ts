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

/** By table. Everything here is text or a number, so it can lie in a file until there are tables for it again. */
type UnsentRows = Readonly<Record<string, readonly SqlRow[]>>;

/** An index and its table are different places of the file, and often only one of them is damaged. */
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
    } catch {
      // The other way may lead past the damage.
    }
  return undefined;
}

async function readMarked(
  source: SqlDatabase,
  entity: Entity,
  itemIds: readonly string[],
): Promise<readonly SqlRow[]> {
  const keys = itemIds.map((itemId) => {
    const values = itemId.split(":");
    return Object.fromEntries(entity.primaryKeys.map((key, at) => [key, values[at] ?? null]));
  });
  const match = matchKeys(entity.primaryKeys, keys);
  const rows = await select(source, entity.tableName, `WHERE ${match.sql}`, match.params);
  if (rows) return rows;
  if (itemIds.length < 2) return [];
  // One row that cannot be read must not take the others with it.
  const middle = Math.floor(itemIds.length / 2);
  return [
    ...(await readMarked(source, entity, itemIds.slice(0, middle))),
    ...(await readMarked(source, entity, itemIds.slice(middle))),
  ];
}

/** Without marks the times tell: the row never came from the server, or was changed after it came. */
const seemsUnsent = ({ columns }: Entity): string =>
  columns.some(({ name }) => name === "updateTime")
    ? "syncedTime IS NULL OR updateTime > syncedTime"
    : "syncedTime IS NULL";

async function readUnsent(source: SqlDatabase): Promise<UnsentRows> {
  // In this order the index is enough to read them.
  const marks = await select(source, "DirtyEvent", "ORDER BY tableName, itemId");
  const unsent: Record<string, readonly SqlRow[]> = {};
  for (const entity of Object.values<Entity>(entities)) {
    if (!entity.syncUp) continue;
    const table = entity.tableName;
    const itemIds = marks?.filter((mark) => mark.tableName === table).map((mark) => String(mark.itemId));
    if (itemIds?.length === 0) continue;
    const rows = itemIds
      ? await readMarked(source, entity, itemIds)
      : await select(source, table, `WHERE ${seemsUnsent(entity)}`);
    if (rows && rows.length > 0) unsent[table] = rows;
    const lost = (itemIds?.length ?? 0) - (rows?.length ?? 0);
    if (lost > 0) logDb.error("UNSENT_ROWS_LOST", undefined, { tableName: table, count: lost });
  }
  // The server knows these rows, but only the device knows where the pictures lie.
  const pictures = (await select(source, "File", "WHERE uploaded = 0 AND local IS NOT NULL")) ?? [];
  const files = new Map([...pictures, ...(unsent.File ?? [])].map((row) => [row.id, row]));
  return { ...unsent, File: [...files.values()] };
}

async function tryToReadUnsent(fileName: string): Promise<UnsentRows> {
  try {
    return await readUnsent(await openFile(fileName));
  } catch (error) {
    logDb.error("DATABASE_NOT_READABLE", error, { file: fileName });
    return {};
  } finally {
    await releaseFile(fileName);
  }
}

/** Left behind for the next database of that name. */
interface Estate {
  readonly isDamaged: boolean;
  readonly unsent: UnsentRows;
}

/**
 * Sets a database aside. What had not gone up is kept, as far as it can be read, for the new one that takes its place;
 * the server has the rest.
 */
export async function replaceDatabase(fileName: string, isDamaged: boolean): Promise<void> {
  if (await sqlite.exists(fileName)) {
    const estate: Estate = { isDamaged, unsent: await tryToReadUnsent(fileName) };
    // When this fails the old file stays: it is the only one that has these rows.
    await files.write(getEstatePath(fileName), JSON.stringify(estate));
    const counts = Object.entries(estate.unsent).map(([table, rows]) => [table, rows.length]);
    logDb("DATABASE_REPLACED", {
      file: fileName,
      isDamaged,
      json: JSON.stringify(Object.fromEntries(counts)),
    });
  }
  await backupDB(fileName, true);
}

/** The old database may be one of an older version. */
const fitting = (row: SqlRow, { columns }: Entity) =>
  Object.fromEntries(
    columns.map((column) => {
      const value = row[column.name];
      const isMissing = value === undefined || (value === null && !column.nullable);
      return [column.name, isMissing ? valueWithout(column) : value];
    }),
  ) as RowOf<Entity>;

interface Inheritance {
  /** The rows that the old database had to send, with their marks. */
  readonly statements: readonly SqlStatement[];
  readonly isDamaged: boolean;
  /** To be called when the new database has them. */
  readonly settle: () => Promise<void>;
}

export async function findInheritance(fileName: string): Promise<Inheritance | undefined> {
  const path = getEstatePath(fileName);
  if (!(await files.exists(path))) return undefined;
  const { isDamaged, unsent } = JSON.parse(await files.readText(path)) as Estate;
  const statements = Object.values<Entity>(entities).flatMap((entity) =>
    insertRows(
      entity,
      (unsent[entity.tableName] ?? []).map((row) => fitting(row, entity)),
    ),
  );
  return { statements, isDamaged, settle: () => files.remove(path) };
}
