import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { DatabaseSync } from "node:sqlite";

/** Each file of the browser's pool begins with a block that names the file it holds. */
const HEADER = 4096;
const DATABASE = /^\/[\da-f]{32}\.db(-wal)?\0/;

interface HeldFile {
  readonly path: string;
  readonly name: string;
  readonly header: Buffer;
  readonly content: Buffer;
}

/** The database and its log. */
function findDatabaseFiles(profile: string): readonly HeldFile[] {
  const store = join(profile, "Default", "File System");
  return readdirSync(store, { recursive: true, withFileTypes: true }).flatMap((entry) => {
    if (!entry.isFile()) return [];
    const path = join(entry.parentPath, entry.name);
    const bytes = readFileSync(path);
    const name = DATABASE.exec(bytes.subarray(0, 64).toString("latin1"))?.[0].slice(1, -1);
    return name ? [{ path, name, header: bytes.subarray(0, HEADER), content: bytes.subarray(HEADER) }] : [];
  });
}

/** Opens a copy of the location's database as the browser left it. */
function openCopy<T>(profile: string, work: (database: DatabaseSync, path: string) => T): T {
  const folder = mkdtempSync(join(tmpdir(), "kevra-database-"));
  try {
    const held = findDatabaseFiles(profile);
    for (const { name, content } of held) writeFileSync(join(folder, name), content);
    const main = held.find(({ name }) => name.endsWith(".db"));
    if (!main) throw new Error("The browser keeps no location database");
    const path = join(folder, main.name);
    const database = new DatabaseSync(path);
    try {
      return work(database, path);
    } finally {
      if (database.isOpen) database.close();
    }
  } finally {
    rmSync(folder, { recursive: true, force: true });
  }
}

export const readLocationDatabase = <T>(profile: string, read: (database: DatabaseSync) => T): T =>
  openCopy(profile, read);

/** Overwrites the page in which a table begins. */
export function damageLocationDatabase(profile: string, table: string): void {
  const damaged = openCopy(profile, (database, path) => {
    const { page } = database
      .prepare("SELECT rootpage AS page FROM sqlite_schema WHERE type = 'table' AND name = ?")
      .get(table) as { page: number };
    const { size } = database.prepare("SELECT page_size AS size FROM pragma_page_size").get() as {
      size: number;
    };
    // Brings into the file what still stood in the log.
    database.close();
    return readFileSync(path).fill(0x5a, (page - 1) * size, page * size);
  });
  for (const { path, name, header } of findDatabaseFiles(profile))
    writeFileSync(path, name.endsWith(".db") ? Buffer.concat([header, damaged]) : header);
}
