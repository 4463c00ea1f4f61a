import type { Connection } from "../Connection";
import { LATEST_MIGRATION, MIGRATIONS } from "./latest";

export interface MigrationResult {
  /** Tables to download again, each once. */
  readonly resyncTables: readonly string[];
  /** Migrations that wait for that download. They stay pending until it has recorded its time. */
  readonly resyncMigrations: readonly string[];
  /** Pending in the database, but made by another version of the application. */
  readonly unknownMigrations: readonly string[];
  /** The database is new because the one before it could not be read any more. */
  readonly replacesDamaged: boolean;
}

const NOTHING_TO_DO: MigrationResult = {
  resyncTables: [],
  resyncMigrations: [],
  unknownMigrations: [],
  replacesDamaged: false,
};

/** Nearly every start finds it so, and is spared the migrations themselves. */
async function isUpToDate(connection: Connection): Promise<boolean> {
  const [table] = await connection.runQuery("SELECT sql FROM sqlite_schema WHERE name = 'Migration'");
  if (!String(table?.sql).includes("syncTime")) return false;
  const [row] = await connection.runQuery(
    "SELECT count(*) AS count, max(name) AS latest, min(ifnull(syncTime, 0)) AS firstSync FROM Migration",
  );
  return row?.count === MIGRATIONS && row.latest === LATEST_MIGRATION && row.firstSync !== 0;
}

/** Brings the database to the current tables. */
export async function migrateUp(connection: Connection): Promise<MigrationResult> {
  if (await isUpToDate(connection)) return NOTHING_TO_DO;
  const { applyMigrations } = await import("./applyMigrations");
  return applyMigrations(connection);
}
