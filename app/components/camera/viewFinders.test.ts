import { expect, test } from "vitest";
import {
  BARCODE_LANDSCAPE_HDP,
  BARCODE_LANDSCAPE_LDP,
  BARCODE_PORTRAIT_HDP,
  BARCODE_PORTRAIT_LDP,
  QR_LANDSCAPE_HDP,
  QR_PORTRAIT_LDP,
  getViewFinder,
} from "./viewFinders";

test.each([
  [true, 599, 800, BARCODE_PORTRAIT_LDP],
  [true, 600, 800, BARCODE_PORTRAIT_HDP],
  [true, 959, 600, BARCODE_LANDSCAPE_LDP],
  [true, 960, 600, BARCODE_LANDSCAPE_HDP],
  [false, 390, 844, QR_PORTRAIT_LDP],
  [false, 1280, 800, QR_LANDSCAPE_HDP],
  [false, 800, 800, undefined],
  [undefined, 390, 844, undefined],
])("barcode %s on %i by %i", (isBarcodeStyle, width, height, expected) => {
  expect(getViewFinder(isBarcodeStyle, { width, height })).toBe(expected);
});
