import { light } from "../theme/palette";

interface Line {
  readonly width: number;
  readonly color: string;
  readonly alpha: number;
  readonly length: number;
}

/** The window over the live picture in which a code belongs. */
export interface ViewFinderGeometry {
  readonly width: number;
  readonly height: number;
  /** The strokes in its corners. */
  readonly border: Line;
  /** How dark it is around the window. */
  readonly transparency: number;
  /** Across a barcode. */
  readonly laser?: Line;
}

const geometry = (
  width: number,
  height: number,
  borderLength: number,
  laserLength?: number,
): ViewFinderGeometry => ({
  width,
  height,
  border: { width: 4, color: "#ffffff", alpha: 1, length: borderLength },
  transparency: 0.68,
  ...(laserLength !== undefined && {
    laser: { width: 2, color: light.red400, alpha: 1, length: laserLength },
  }),
});

export const BARCODE_PORTRAIT_LDP = geometry(328, 208, 48, 256);
export const BARCODE_PORTRAIT_HDP = geometry(422, 276, 48, 308);
export const BARCODE_LANDSCAPE_LDP = geometry(390, 208, 48, 296);
export const BARCODE_LANDSCAPE_HDP = geometry(642, 309, 60, 524);
export const QR_PORTRAIT_LDP = geometry(328, 328, 36);
const QR_PORTRAIT_HDP = geometry(422, 422, 60);
const QR_LANDSCAPE_LDP = geometry(328, 328, 36);
export const QR_LANDSCAPE_HDP = geometry(422, 422, 60);

interface Window {
  readonly width: number;
  readonly height: number;
}

/** The window for this kind of code. There is none on a square screen, or when the kind isn't known. */
export const getViewFinder = (
  isBarcodeStyle: boolean | undefined,
  { width, height }: Window,
): ViewFinderGeometry | undefined => {
  if (isBarcodeStyle === undefined || width === height) return undefined;
  if (width < height) {
    const isSmall = width < 600;
    if (isBarcodeStyle) return isSmall ? BARCODE_PORTRAIT_LDP : BARCODE_PORTRAIT_HDP;
    return isSmall ? QR_PORTRAIT_LDP : QR_PORTRAIT_HDP;
  }
  const isSmall = width < 960;
  if (isBarcodeStyle) return isSmall ? BARCODE_LANDSCAPE_LDP : BARCODE_LANDSCAPE_HDP;
  return isSmall ? QR_LANDSCAPE_LDP : QR_LANDSCAPE_HDP;
};
