import type { ComponentType, ReactNode } from "react";
import type { StyleProp, ViewProps, ViewStyle } from "react-native";

// What shrinks while a page scrolls up, and comes back with it. It follows the finger without anything being drawn anew.

interface CollapsingPageProps {
  /** Points of scrolling until everything has collapsed. */
  readonly distance: number;
  /** Stands above the page. */
  readonly header: ReactNode;
  readonly contentContainerStyle?: StyleProp<ViewStyle>;
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/** Points, but for the opacity and the scale. */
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
