import { useMemo } from "react";
import { useWindowDimensions } from "react-native";
import { checkIsMobile, checkIsSmallDevice } from "./isMobile";

export const Orientation = { Landscape: "landscape", Portrait: "portrait" } as const;
export type Orientation = (typeof Orientation)[keyof typeof Orientation];

export interface Dimensions {
  readonly width: number;
  readonly height: number;
  readonly orientation: Orientation;
  /** The window is no wider than a phone. */
  readonly isMobile: boolean;
  /** The window is as small as a phone, also one that lies on its side. */
  readonly isSmallDevice: boolean;
}

/** The window, and whether it is that of a phone. */
export const useDimensions = (): Dimensions => {
  const { width, height } = useWindowDimensions();
  return useMemo(
    () => ({
      width,
      height,
      orientation: width > height ? Orientation.Landscape : Orientation.Portrait,
      isMobile: checkIsMobile(width),
      isSmallDevice: checkIsSmallDevice(width, height),
    }),
    [width, height],
  );
};
