import { LabelOrientation } from "../peripherals/printers/PrinterFields";
import { VERTICAL_CORRECT_ON_FLIP } from "../peripherals/zebra/constants";

/** Dots, in each direction. */
export const OFFSET_LIMIT = 15;

/** A label that is printed the other way round lies in another place. */
export const getOffsetAfterFlip = (
  offset: number,
  orientation: LabelOrientation,
  correction: number = VERTICAL_CORRECT_ON_FLIP,
): number => {
  const moved = offset + (orientation === LabelOrientation.Inverted ? correction : -correction);
  return Math.min(OFFSET_LIMIT, Math.max(-OFFSET_LIMIT, moved));
};
