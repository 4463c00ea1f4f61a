import { layoutMetrics } from "../theme";

// Every month is as high as one with six weeks, so that the list can jump to any of them without measuring.

const { font, padding, touchTarget } = layoutMetrics;

/** Also the diameter of a day's circle. */
export const WEEK_HEIGHT = touchTarget;
export const MONTH_TITLE_HEIGHT = 2 * padding.lg + font.size.largeContent;
export const WEEK_TITLE_HEIGHT = font.size.content + padding.med;
export const MONTH_HEIGHT = MONTH_TITLE_HEIGHT + WEEK_TITLE_HEIGHT + 6 * WEEK_HEIGHT;
