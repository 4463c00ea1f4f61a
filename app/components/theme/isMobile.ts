import { layoutMetrics } from "./layoutMetrics";

export const checkIsMobile = (width: number): boolean => width < layoutMetrics.breakpoints.smallTablet;
export const isTabletOrBigger = (width: number): boolean => !checkIsMobile(width);
/** Whether a window of this size is a phone, also one that lies on its side. */
export const checkIsSmallDevice = (width: number, height: number): boolean =>
  checkIsMobile(Math.min(width, height));
