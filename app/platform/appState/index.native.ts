import { AppState as System } from "react-native";
import type { AppState, AppStateName } from "./types";

export type * from "./types";

const nameOf = (status: string | null | undefined): AppStateName =>
  status === "active" || status === "background" ? status : "inactive";

export const appState: AppState = {
  current: () => nameOf(System.currentState),
  subscribe(listener) {
    const subscription = System.addEventListener("change", (status) => listener(nameOf(status)));
    return () => subscription.remove();
  },
};
