import { createContext } from "react";
import type { GridType } from "./gridPath";

export const GRID_SIZE_OPTIONS = [10, 20, 50] as const;
export const GRID_TYPE = ["line", "dot"] as const satisfies readonly GridType[];

interface GridState {
  readonly enabled: boolean;
  /** The shown component wants no grid. */
  readonly disabled: boolean;
  /** The distance between two lines. */
  readonly size: number;
  /** Without a colour, the grid has that of the theme. */
  readonly color?: string;
  readonly type: GridType;
  readonly setEnabled: (enabled: boolean) => void;
  readonly setSize: (size: number) => void;
  readonly setType: (type: GridType) => void;
}

const doNothing = () => {};

export const GridPluginContext = createContext<GridState>({
  enabled: false,
  disabled: false,
  size: 0,
  type: "line",
  setEnabled: doNothing,
  setSize: doNothing,
  setType: doNothing,
});
