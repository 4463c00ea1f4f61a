import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { DatabaseSync } from "node:sqlite";

/** Each file of the browser's pool begins with a block that names the file it holds. */
const HEADER = 4096;
const DATABASE = /^\/[\da-f]{32}\.db(-wal)?\0/;

/** Opens the location's database as the browser left it, beside the application and without changing it. */
export function readLocationDatabase<T>(profile: string, read: (database: DatabaseSync) => T): T {
  const folder = mkdtempSync(join(tmpdir(), "kevra-database-"));
  try {
    let name: string | undefined;
    const store = join(profile, "Default", "File System");
    for (const path of readdirSync(store, { recursive: true, encoding: "utf8" })) {
      let content: Buffer;
      try {
        content = readFileSync(join(store, path));
      } catch {
        continue;
      }
      const held = DATABASE.exec(content.subarray(0, 64).toString("latin1"));
      if (!held) continue;
      const file = held[0].slice(1, -1);
      if (!held[1]) name = file;
      writeFileSync(join(folder, file), content.subarray(HEADER));
    }
    if (!name) throw new Error("The browser keeps no location database");
    const database = new DatabaseSync(join(folder, name));
    try {
      return read(database);
    } finally {
      database.close();
    }
  } finally {
    rmSync(folder, { recursive: true, force: true });
  }
}
