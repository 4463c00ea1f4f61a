/** "inactive" is the short time in which a device switches between applications. */
export type AppStateName = "active" | "inactive" | "background";

export interface AppState {
  current(): AppStateName;
  /** Reports changes. Gives the function that ends it. */
  subscribe(listener: (state: AppStateName) => void): () => void;
}
