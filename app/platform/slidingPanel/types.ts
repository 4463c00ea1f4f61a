import type { ComponentType, ReactNode } from "react";
import type { StyleProp, ViewStyle } from "react-native";

/** Where a finger let the panel go: points from its place, its size in that direction, points per second outwards. */
export interface Release {
  /** The finger's distance from the left edge of the window. */
  readonly x: number;
  readonly offset: number;
  readonly size: number;
  readonly velocity: number;
}

export interface SlidingPanelProps {
  /** The side from which the panel slides in. Its style has to place it there. */
  readonly side: "left" | "right" | "top" | "bottom";
  /** Moves in or out as this changes. A panel that is first drawn slides in. */
  readonly isShown: boolean;
  /** Called when the panel has moved in. */
  readonly onThere?: () => void;
  /** Called when the panel has moved out, but not if it was brought back on its way. */
  readonly onGone: () => void;
  /** Milliseconds for the whole way. A part of the way takes its share of them. With 0 there is no movement. */
  readonly openDuration: number;
  readonly closeDuration: number;
  /** The least milliseconds for any part of the way, since a shorter movement would look like a jump. */
  readonly minDuration: number;
  /** Points that a finger has to move before the panel follows it. Without a number the panel can't be dragged. */
  readonly dragAfter?: number;
  /** Whether the panel moves out after a drag, and not back to its place. */
  readonly leavesAfter: (release: Release) => boolean;
  /** Drawn behind the panel, and fades with it. */
  readonly shade: ReactNode;
  /** Drawn above the children. If these scroll, some platforms let the panel be dragged only here. */
  readonly handle?: ReactNode;
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/** A panel that slides in over the screen. It moves smoothly even while the script is busy. */
export type SlidingPanel = ComponentType<SlidingPanelProps>;
