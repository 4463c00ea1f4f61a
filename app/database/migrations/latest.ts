/** The last migration and their number. Each new migration changes both, which a test checks. */
export const LATEST_MIGRATION = "migration1798232400000";
export const MIGRATIONS = 150;
