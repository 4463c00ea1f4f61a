import type { ListedMigration } from "./changes";

/**
 * Each change of the declared tables since number 149, oldest first. `first.ts` shows how they look, but numbers are INT
 * or REAL here, as declared. What is released never changes. A new one is named by its creation time in milliseconds, all
 * thirteen digits, since they are applied in the order of their names.
 */
export const laterMigrations: Readonly<Record<string, ListedMigration>> = {};
