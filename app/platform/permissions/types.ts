export type PermissionAnswer = "granted" | "denied" | "never_ask_again";

/**
 * Permissions for which Android asks people while the application runs, by Android's names. Other platforms grant all
 * of them.
 */
export interface Permissions {
  check(name: string): Promise<boolean>;
  /** May show the system's dialog. */
  request(name: string): Promise<PermissionAnswer>;
}
