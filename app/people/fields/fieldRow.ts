import { layoutMetrics } from "../../components";

/** Gives all fields of a person the same height, with the label at the same place. */
export const fieldRow = {
  minHeight: layoutMetrics.sideDrawerRowHeight,
  paddingHorizontal: 16,
  paddingVertical: 12,
} as const;
