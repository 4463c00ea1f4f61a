import type { ComponentType, ReactNode } from "react";
import type { StyleProp, ViewStyle } from "react-native";

/** Where a finger let the panel go: points from its place, its size in that direction, points per second outwards. */
export interface Release {
  /** Of the finger, from the left edge of the window. */
  readonly x: number;
  readonly offset: number;
  readonly size: number;
  readonly velocity: number;
}

export interface SlidingPanelProps {
  /** Where it comes from and goes to. Its style puts it there. */
  readonly side: "left" | "right" | "top" | "bottom";
  /** Moves in or out as this changes. A panel that is first drawn slides in. */
  readonly isShown: boolean;
  /** It has moved in. */
  readonly onThere?: () => void;
  /** It has moved out. Not when something brought it back on its way. */
  readonly onGone: () => void;
  /** Milliseconds for the whole way; a part of the way takes its part of them. 0 is at once. */
  readonly openDuration: number;
  readonly closeDuration: number;
  /** No part of the way takes less: it would look like a jump. */
  readonly minDuration: number;
  /** So many points of a drag later the panel follows the finger. Without a number it never does. */
  readonly dragAfter?: number;
  /** Whether it goes out after a drag, instead of back to its place. */
  readonly leavesAfter: (release: Release) => boolean;
  /** Stands behind the panel and fades with it. */
  readonly shade: ReactNode;
  /** Above the children. Where they scroll, some platforms only let this part be dragged. */
  readonly handle?: ReactNode;
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/** A panel that slides over what is there. It moves at the display's rate, whatever the script is busy with. */
export type SlidingPanel = ComponentType<SlidingPanelProps>;
