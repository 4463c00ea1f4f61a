import type { AppState, AppStateName } from "./types";

export type * from "./types";

const read = (): AppStateName => (document.visibilityState === "visible" ? "active" : "background");

export const appState: AppState = {
  current: read,
  subscribe(listener) {
    const report = () => listener(read());
    document.addEventListener("visibilitychange", report);
    return () => document.removeEventListener("visibilitychange", report);
  },
};
