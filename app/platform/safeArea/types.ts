import type { ComponentType } from "react";
import type { ViewProps } from "react-native";

interface Props extends ViewProps {
  /** It holds the whole page, which gets lower with the keyboard of a browser. */
  readonly isPage?: boolean;
}

/** Keeps its content clear of the camera, the round corners and the system's bars. */
export type SafeArea = ComponentType<Props>;
