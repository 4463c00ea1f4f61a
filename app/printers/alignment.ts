import { LabelOrientation } from "../peripherals/printers/PrinterFields";
import { VERTICAL_CORRECT_ON_FLIP } from "../peripherals/zebra/constants";

/** Dots by which labels are printed further right and up. */
export interface Alignment {
  readonly horizontalOffset: number;
  readonly verticalOffset: number;
}

/** Where a printer puts its labels by itself. */
export const getPrinterDefaultAlignment = (
  orientation?: string | null,
  correction: number = VERTICAL_CORRECT_ON_FLIP,
): Alignment => ({
  horizontalOffset: 0,
  verticalOffset: orientation === LabelOrientation.Inverted ? correction : 0,
});

export const isDefaultAlignment = (
  orientation: string | null | undefined,
  horizontalOffset: number,
  verticalOffset: number,
  correction?: number,
): boolean => {
  const normal = getPrinterDefaultAlignment(orientation, correction);
  return horizontalOffset === normal.horizontalOffset && verticalOffset === normal.verticalOffset;
};

/** The offset as people see it on the label, whichever way round that is printed. */
export const getAdjustedVerticalOffset = (
  orientation: string | null | undefined,
  verticalOffset: number,
  correction?: number,
): number => {
  const distance = verticalOffset - getPrinterDefaultAlignment(orientation, correction).verticalOffset;
  return orientation === LabelOrientation.Normal || distance === 0 ? distance : -distance;
};

/** How far labels can be moved. */
export const ALIGNMENT_MAX_OFFSET = 15;
export const ALIGNMENT_MIN_OFFSET = -15;

const limit = (offset: number): number =>
  Math.min(ALIGNMENT_MAX_OFFSET, Math.max(ALIGNMENT_MIN_OFFSET, offset));

/** What the printer is set to, so that people see the label moved as far as that. */
export const getStoredVerticalOffset = (
  orientation: string | null | undefined,
  adjusted: number,
  correction?: number,
): number => {
  const { verticalOffset } = getPrinterDefaultAlignment(orientation, correction);
  return limit(verticalOffset + (orientation === LabelOrientation.Normal ? adjusted : -adjusted));
};

/** A label that is printed the other way round lies in another place. */
export const getOffsetAfterFlip = (
  offset: number,
  orientation: LabelOrientation,
  correction: number = VERTICAL_CORRECT_ON_FLIP,
): number => limit(offset + (orientation === LabelOrientation.Inverted ? correction : -correction));
