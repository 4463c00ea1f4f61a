import type { Connection } from "../Connection";
import type { MigrationResult } from "./applyMigrations";
import { LATEST_MIGRATION, MIGRATIONS } from "./latest";

const NOTHING_TO_DO: MigrationResult = {
  resyncTables: [],
  resyncMigrations: [],
  unknownMigrations: [],
  replacesDamaged: false,
  isNew: false,
};

/** Whether all migrations are applied. This is so at nearly every start, which then needn't load them. */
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
