import { useMemo } from "react";
import { useWindowDimensions } from "react-native";
import { checkIsMobile } from "./isMobile";

export const Orientation = { Landscape: "landscape", Portrait: "portrait" } as const;
export type Orientation = (typeof Orientation)[keyof typeof Orientation];

export interface Dimensions {
  readonly width: number;
  readonly height: number;
  readonly orientation: Orientation;
  readonly isMobile: boolean;
}

/** The window, and whether it is the size of a phone. */
export const useDimensions = (): Dimensions => {
  const { width, height } = useWindowDimensions();
  return useMemo(
    () => ({
      width,
      height,
      orientation: width > height ? Orientation.Landscape : Orientation.Portrait,
      isMobile: checkIsMobile(width),
    }),
    [width, height],
  );
};
