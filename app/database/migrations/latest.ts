/** What an up-to-date database has recorded. Every new migration changes both; a test compares them. */
export const LATEST_MIGRATION = "migration1655333200078";
export const MIGRATIONS = 149;
