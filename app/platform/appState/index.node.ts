import { createListeners } from "../listeners";
import type { AppState, AppStateName } from "./types";

export type * from "./types";

const changes = createListeners<AppStateName>();
let state: AppStateName = "active";

export const appState: AppState = { current: () => state, subscribe: changes.add };

/** Puts the application into the background and back. */
export const testAppState = {
  set(next: AppStateName): void {
    state = next;
    changes.tell(next);
  },
};
