import { LabelOrientation } from "../peripherals/printers/PrinterFields";
import { VERTICAL_CORRECT_ON_FLIP } from "../peripherals/zebra/constants";

/** Dots by which labels are printed further right and up. */
export interface Alignment {
  readonly horizontalOffset: number;
  readonly verticalOffset: number;
}

/** The alignment of a printer for which nobody has changed it. */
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

/** The printer's setting for an offset that people have chosen on the label. */
export const getStoredVerticalOffset = (
  orientation: string | null | undefined,
  adjusted: number,
  correction?: number,
): number => {
  const { verticalOffset } = getPrinterDefaultAlignment(orientation, correction);
  return limit(verticalOffset + (orientation === LabelOrientation.Normal ? adjusted : -adjusted));
};

/** The offset after the orientation has changed, since the label then lies in another place. */
export const getOffsetAfterFlip = (
  offset: number,
  orientation: LabelOrientation,
  correction: number = VERTICAL_CORRECT_ON_FLIP,
): number => limit(offset + (orientation === LabelOrientation.Inverted ? correction : -correction));
