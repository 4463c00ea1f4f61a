import type { Breakpoints } from "../../components/ResponsiveGrid";
import type { LabelCardSize } from "./card/LabelCard";

/** The number of columns for each size of tiles, by the width of the grid. */
export const GRID_COLUMNS: Readonly<Record<LabelCardSize, Breakpoints>> = {
  small: { 0: 1, 240: 2, 400: 3, 528: 4, 656: 5, 784: 6, 930: 7, 1040: 8 },
  large: { 0: 1, 380: 2, 570: 3, 760: 4, 950: 5, 1140: 6, 1330: 7, 1520: 8 },
};

/** Between the edge of a cell and its tile. */
export const TILE_MARGIN = 8;
