import type { ComponentProps } from "react";
import type { View } from "react-native";

/** In points, from the corner of the view. */
export interface Place {
  readonly x: number;
  readonly y: number;
}

export interface Pen {
  readonly begin: (place: Place) => void;
  /** The line that was begun last goes on. */
  readonly goOn: (places: readonly Place[]) => void;
}

/** Makes a view into one that a finger, a stylus or the mouse draws on. */
export type UsePen = (pen: Pen, isInUse: boolean) => ComponentProps<typeof View>;
