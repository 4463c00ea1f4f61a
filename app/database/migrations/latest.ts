/** The last migration and their number. Each new migration changes both, which a test checks. */
export const LATEST_MIGRATION = "migration1655333200078";
export const MIGRATIONS = 149;
