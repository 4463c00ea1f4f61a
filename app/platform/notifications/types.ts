/** What the application itself tells people outside its screens. What others send them is `push`. */
export interface Notifications {
  /** People are asked once. False where they, or the system, want none. */
  requestPermission(): Promise<boolean>;
  /** Stands among those of other applications until somebody takes it away. */
  notify(text: string): Promise<void>;
}
