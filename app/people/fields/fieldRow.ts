import { layoutMetrics } from "../../components";

/** All fields of a person are rows of one height, with the label at one place. */
export const fieldRow = {
  minHeight: layoutMetrics.sideDrawerRowHeight,
  paddingHorizontal: 16,
  paddingVertical: 12,
} as const;
