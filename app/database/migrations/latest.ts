/** The last migration and their number. Each new migration changes both, which a test checks. */
export const LATEST_MIGRATION = "migration1798761600000";
export const MIGRATIONS = 152;
