/** Notifications that the application itself shows outside its screens. Those from the server are in `push`. */
export interface Notifications {
  /** Asks people once whether they want notifications. False if they, or the system, don't. */
  requestPermission(): Promise<boolean>;
  /** Shows a notification, which stays until somebody removes it. */
  notify(text: string): Promise<void>;
}
