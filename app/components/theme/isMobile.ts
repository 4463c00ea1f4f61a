import { layoutMetrics } from "./layoutMetrics";

export const checkIsMobile = (width: number): boolean => width < layoutMetrics.breakpoints.smallTablet;
export const isTabletOrBigger = (width: number): boolean => !checkIsMobile(width);
/** A phone, also when it lies on its side. */
export const checkIsSmallDevice = (width: number, height: number): boolean =>
  checkIsMobile(Math.min(width, height));
