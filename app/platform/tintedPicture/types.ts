/** Four rows, for red, green, blue and opacity, of five factors each: for red, green, blue, opacity and 1. All are from 0 to 1. */
export type ColorMatrix = readonly (readonly [number, number, number, number, number])[];

/** A picture in other colours, as large as it fits. */
export interface TintedPictureProps {
  /** A data address. */
  readonly uri: string;
  readonly width: number;
  readonly height: number;
  readonly matrix: ColorMatrix;
}
