import { createFirstTables, FIRST_MIGRATION, isFirst, type Migration, migrations } from ".";
import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { clock } from "../../platform/clock";
import type { SqlStatement } from "../../platform/sqlite";
import type { Connection } from "../Connection";
import { findInheritance, type Replacement } from "../replaceDatabase";

export interface MigrationResult {
  /** Tables to download again, each once. */
  readonly resyncTables: readonly string[];
  /** Migrations that need this download. They stay pending until it has stored its time. */
  readonly resyncMigrations: readonly string[];
  /** Migrations that are pending in the database, but unknown to this version of the application. */
  readonly unknownMigrations: readonly string[];
  readonly replacesDamaged: Replacement;
  /** There was no database before, nor anything that one has left. */
  readonly isNew: boolean;
}

interface AppliedMigration {
  readonly name: string;
  readonly syncTime: number | null;
}

const CREATE_TABLE =
  "CREATE TABLE IF NOT EXISTS Migration (id TEXT PRIMARY KEY, name TEXT, applyTime INTEGER, syncTime INTEGER)";

async function prepareTable(connection: Connection): Promise<void> {
  const columns = await connection.executeSql([[CREATE_TABLE], ["PRAGMA table_info(Migration)"]]);
  if (columns.some((column) => column.name === "syncTime")) return;
  await connection.executeSql([["ALTER TABLE Migration ADD COLUMN syncTime INTEGER"]]);
  await connection.getRepository("Migration").setMigrationSyncTime(nowInSeconds(), [FIRST_MIGRATION]);
}

/**
 * `syncTime` is when the migration's tables were downloaded again. Until then it is 0, or null if rows that are here lack
 * what the migration has added.
 */
function record(name: string, syncTime: number | null = null): SqlStatement {
  const time = new Date(clock.now()).toISOString().slice(0, 19).replace("T", " ");
  return [
    "INSERT INTO Migration (id, name, applyTime, syncTime) VALUES (?, ?, ?, ?)",
    [newId(), name, time, syncTime],
  ];
}

export async function applyMigrations(
  connection: Connection,
  known: Readonly<Record<string, Migration>> = migrations,
): Promise<MigrationResult> {
  await prepareTable(connection);
  const applied = await connection.runQuery<AppliedMigration>("SELECT name, syncTime FROM Migration");
  const names = new Set(applied.map(({ name }) => name));

  const missing = Object.entries(known)
    .filter(([name]) => !names.has(name))
    .sort(([a], [b]) => (a < b ? -1 : 1));
  const inheritance = applied.length === 0 ? await findInheritance(connection.fileName) : undefined;
  // Each migration runs in one transaction with its record, so that a failed one is tried again at the next start.
  const steps =
    applied.length === 0
      ? [
          [
            ...createFirstTables(),
            ...missing.flatMap(([name, { up }]) => (isFirst(name) ? [] : up())),
            ...(inheritance?.statements ?? []),
            ...missing.map(([name]) => record(name, inheritance?.lacks(name) ? null : 0)),
          ],
        ]
      : missing.map(([name, { up }]) => [...up(), record(name)]);
  for (const step of steps) await connection.executeSql(step);
  await inheritance?.settle();

  const unsettled = applied.filter(({ syncTime }) => !syncTime).map(({ name }) => name);
  const resyncMigrations = [...missing.map(([name]) => name), ...unsettled.filter((name) => name in known)];
  const resyncTables = [...new Set(resyncMigrations.flatMap((name) => known[name]?.resyncTables ?? []))];
  if (resyncTables.length === 0 && resyncMigrations.length > 0)
    await connection.getRepository("Migration").setMigrationSyncTime(nowInSeconds(), resyncMigrations);

  return {
    resyncTables,
    resyncMigrations,
    unknownMigrations: unsettled.filter((name) => !(name in known)),
    replacesDamaged: inheritance?.replacesDamaged ?? false,
    isNew: applied.length === 0 && !inheritance,
  };
}
