import { sqlite, type SqlDatabase } from "../platform/sqlite";

/** Keeps all open database files. Connections share the handle of their file, and the last one closes it. */
interface OpenFile {
  readonly database: Promise<SqlDatabase>;
  users: number;
}

const files = new Map<string, OpenFile>();
const closing = new Map<string, Promise<void>>();

export async function openFile(name: string): Promise<SqlDatabase> {
  while (closing.has(name)) await closing.get(name);
  const file = files.get(name) ?? { database: sqlite.open(name), users: 0 };
  files.set(name, file);
  file.users += 1;
  try {
    return await file.database;
  } catch (error) {
    if (files.get(name) === file) files.delete(name);
    throw error;
  }
}

export async function releaseFile(name: string): Promise<void> {
  const file = files.get(name);
  if (!file) return;
  file.users -= 1;
  if (file.users > 0) return;
  files.delete(name);
  const closed = file.database.then((database) => database.close());
  closing.set(
    name,
    closed.catch(() => {}).finally(() => closing.delete(name)),
  );
  await closed;
}

/** Makes a complete copy. SQLite copies a file in use, since a plain copy could contain half of a write. */
export async function copyDatabase(from: string, to: string): Promise<void> {
  const file = files.get(from);
  if (file) await (await file.database).copyTo(to);
  else await sqlite.copy(from, to);
}
