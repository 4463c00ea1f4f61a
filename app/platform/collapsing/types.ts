import type { ComponentType, ReactNode } from "react";
import type { StyleProp, ViewProps, ViewStyle } from "react-native";

// A header that shrinks while its page scrolls up, and grows when it scrolls back. It follows the finger without
// redrawing anything.

interface CollapsingPageProps {
  /** Points of scrolling until everything has collapsed. */
  readonly distance: number;
  /** Stands above the page. */
  readonly header: ReactNode;
  readonly contentContainerStyle?: StyleProp<ViewStyle>;
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/** The look of a part in one of the two states. Lengths are in points. */
export interface Shape {
  readonly height?: number;
  readonly width?: number;
  readonly paddingHorizontal?: number;
  readonly opacity?: number;
  readonly translateY?: number;
  readonly scale?: number;
}

interface CollapsingViewProps extends ViewProps {
  readonly expanded: Shape;
  readonly collapsed: Shape;
  /** The share of the distance in which the opacity changes. All else changes over the whole distance. */
  readonly fadesBy?: number;
}

export interface Collapsing {
  readonly CollapsingPage: ComponentType<CollapsingPageProps>;
  readonly CollapsingView: ComponentType<CollapsingViewProps>;
}
