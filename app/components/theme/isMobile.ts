import { layoutMetrics } from "./layoutMetrics";

export const checkIsMobile = (width: number): boolean => width < layoutMetrics.breakpoints.smallTablet;
export const isTabletOrBigger = (width: number): boolean => !checkIsMobile(width);
