import { rotate, toTransformText, type TransformOperation, translate } from "./transforms";

interface ColumnPlace {
  /** Percent of the label's width, as the offset is. */
  readonly columnWidth: number;
  readonly columnOffset: number;
  readonly rotationDeg: number;
  readonly totalWidthPx: number;
  readonly totalHeightPx: number;
  /** The share of the label's height. */
  readonly sectionHeightRatio: number;
}

interface ColumnLayout {
  /** The size of the column as people read it, however it is turned. */
  readonly width: number;
  readonly height: number;
  readonly transformAttribute: string;
  readonly transforms: readonly TransformOperation[];
}

/** Any angle as one from 0 to 359. */
export const foldRotation = (degrees: number): number => ((degrees % 360) + 360) % 360;

/** Where a column stands, and how large it is for its rows. It turns in quarters. */
export function deriveColumnLayout({
  columnWidth,
  columnOffset,
  rotationDeg,
  totalWidthPx,
  totalHeightPx,
  sectionHeightRatio,
}: ColumnPlace): ColumnLayout {
  const angle = foldRotation(rotationDeg);
  const width = (columnWidth / 100) * totalWidthPx;
  const height = sectionHeightRatio * totalHeightPx;
  const offset = (columnOffset / 100) * totalWidthPx;
  const x = Math.round(offset + (angle === 90 || angle === 180 ? width : 0));
  const y = Math.round(angle === 180 || angle === 270 ? height : 0);
  const transforms = [...(x || y ? [translate(x, y)] : []), ...(angle ? [rotate(angle)] : [])];
  const liesOnItsSide = angle === 90 || angle === 270;
  return {
    width: liesOnItsSide ? height : width,
    height: liesOnItsSide ? width : height,
    transformAttribute: toTransformText(transforms),
    transforms,
  };
}
