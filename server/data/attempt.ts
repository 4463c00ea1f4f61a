import type { LocationDatabase } from "./locationDatabase";

/**
 * Does what has to be done before requests are answered. A broken row may spoil it, and must keep nobody from the rest of
 * their location. Within somebody's change it belongs to that change, and fails with it.
 */
export function attempt<T>(database: LocationDatabase, work: () => T): T | undefined {
  if (database.sql.isTransaction) return work();
  try {
    return work();
  } catch (error) {
    console.error(error);
    return undefined;
  }
}
