export type PermissionAnswer = "granted" | "denied" | "never_ask_again";

/** What Android asks people for while the application runs, under Android's own names. Elsewhere all is granted. */
export interface Permissions {
  check(name: string): Promise<boolean>;
  /** May show the system's dialog. */
  request(name: string): Promise<PermissionAnswer>;
}
