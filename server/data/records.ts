import type { LocationDatabase } from "./locationDatabase";

type RecordType =
  | "InstanceManualEmail"
  | "ListSchedule"
  | "ReviewHistory"
  | "ReviewQuestion"
  | "ShiftStation";

/** What no device has a table for: each record is one JSON text. */
function open({ sql }: LocationDatabase) {
  sql.exec(
    "CREATE TABLE IF NOT EXISTS ServerRecord (type TEXT, id TEXT, body TEXT NOT NULL, PRIMARY KEY (type, id))",
  );
  return sql;
}

/** In the order in which they were first written. */
export const readRecords = <T>(database: LocationDatabase, type: RecordType): readonly T[] =>
  open(database)
    .prepare("SELECT body FROM ServerRecord WHERE type = ? ORDER BY rowid")
    .all(type)
    .map(({ body }) => JSON.parse(String(body)) as T);

export const writeRecord = <T extends { readonly id: string }>(
  database: LocationDatabase,
  type: RecordType,
  record: T,
): void => {
  open(database)
    .prepare("INSERT INTO ServerRecord VALUES (?, ?, ?) ON CONFLICT DO UPDATE SET body = excluded.body")
    .run(type, record.id, JSON.stringify(record));
};

export const readRecord = <T>(database: LocationDatabase, type: RecordType, id: string): T | undefined => {
  const found = open(database)
    .prepare("SELECT body FROM ServerRecord WHERE type = ? AND id = ?")
    .get(type, id);
  return found && (JSON.parse(String(found.body)) as T);
};
