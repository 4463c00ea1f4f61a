import type { ComponentType } from "react";
import type { ViewProps } from "react-native";

/** Keeps its content clear of the camera, the round corners and the system's bars. */
export type SafeArea = ComponentType<ViewProps>;
