import type { ViewStyle } from "react-native";

/** For what can be held: a browser would select the word under the finger, and end the press with that. */
export const HOLDABLE = { userSelect: "none" } as ViewStyle;
