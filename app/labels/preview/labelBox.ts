import { DEFAULT_PRINTER_PADDING_PCT } from "../../core/equipment";
import type { LabelImage } from "../../rendering/pipeline/LabelImage";

/** Points for an inch of a label at full size. */
const INCH = 160;

/** A drawn label, or the error in its place. */
export type PreviewImage = Pick<LabelImage, "rasterizer"> &
  Partial<Pick<LabelImage, "png" | "err" | "size" | "printMargin" | "inkvelIssues">>;

/** The size of a label in points, at full size. */
export interface LabelBox {
  readonly width: number;
  readonly height: number;
  /** The margins that the printer leaves white. */
  readonly paddings: {
    readonly paddingTop: number;
    readonly paddingRight: number;
    readonly paddingBottom: number;
    readonly paddingLeft: number;
  };
}

type Sized = readonly Pick<PreviewImage, "size" | "printMargin">[];

function getResultSize(results: Sized): Pick<LabelBox, "width" | "height"> {
  const size = results.find((result) => result.size)?.size;
  const width = size?.width || 1;
  // Continuous stock is cut as long as it is wide.
  return { width: INCH * width, height: INCH * (size?.height || width) };
}

function getLabelPadding(results: Sized): LabelBox["paddings"] {
  const margin = results.find((result) => result.printMargin)?.printMargin;
  const pointsOf = (side: "top" | "right" | "bottom" | "left") =>
    INCH * (margin?.[side] ?? DEFAULT_PRINTER_PADDING_PCT);
  return {
    paddingTop: pointsOf("top"),
    paddingRight: pointsOf("right"),
    paddingBottom: pointsOf("bottom"),
    paddingLeft: pointsOf("left"),
  };
}

export const getLabelBox = (results: Sized): LabelBox => ({
  ...getResultSize(results),
  paddings: getLabelPadding(results),
});
