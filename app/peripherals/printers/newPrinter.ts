import { DEFAULT_PRINT_DPI } from "../../core/equipment";
import { parseLabelSize } from "./labelSize";

const HIGH_RESOLUTION_MODEL = "ZT111";

/** Inches. Printers pull labels of this length a little too far. */
const LARGE_LABEL_MIN_LENGTH = 4;
/** In the printer's own steps. */
const LARGE_LABEL_VERTICAL_OFFSET = 3;

/** The resolution of a new printer in dots per inch. 0 means that the printer didn't report one. */
export const getDefaultDpi = (model?: string | null, dpi?: number | null): number =>
  dpi || (model === HIGH_RESOLUTION_MODEL ? 300 : DEFAULT_PRINT_DPI);

export const getDefaultDarkness = (model?: string | null): number =>
  model === HIGH_RESOLUTION_MODEL ? 25 : 20;

export const getDefaultSpeed = (model?: string | null): number => (model === HIGH_RESOLUTION_MODEL ? 6 : 14);

/** The vertical offset of a new printer. An unreadable size counts as one inch by one. */
export const getDefaultVerticalOffset = (labelSize?: string | null): number =>
  (parseLabelSize(labelSize)?.height ?? 1) >= LARGE_LABEL_MIN_LENGTH ? LARGE_LABEL_VERTICAL_OFFSET : 0;
