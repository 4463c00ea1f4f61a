import type { ComponentType } from "react";
import type { ViewProps } from "react-native";

/** Keeps its content off the camera, the round corners and the system's own bars. */
export type SafeArea = ComponentType<ViewProps>;
