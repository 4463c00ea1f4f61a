import { layoutMetrics } from "./layoutMetrics";

export const checkIsMobile = (width: number): boolean => width < layoutMetrics.breakpoints.smallTablet;
export const isTabletOrBigger = (width: number): boolean => !checkIsMobile(width);

/** Small tablets keep this height below the bars of a browser. No phone on its side has it. */
const LOWEST_TABLET = 500;

/** Whether a window of this size is a phone, also one that lies on its side. */
export const checkIsSmallDevice = (width: number, height: number): boolean =>
  checkIsMobile(width) || height < LOWEST_TABLET;
