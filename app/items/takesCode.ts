import { BarcodeFormat, type ReadCode } from "../platform/camera/types";

interface Scanned {
  /** The text of the item's code. */
  readonly calculatedItemFormula?: string | null;
}

/** Small packages leave zeros out of an American code. The last digit but one says where. */
const restoreZeros = (short: string): string => {
  const [digits, where] = [short.slice(1, 6), Number(short[6])];
  const kept = Math.min(Math.max(where, 2), 5);
  const maker = digits.slice(0, kept) + (where < 3 ? where : "");
  const product = digits.slice(kept) + (where > 4 ? where : "");
  return `${short[0]}${maker.padEnd(10 - product.length, "0")}${product}${short[7]}`;
};

/** Gives all 13 digits of a product's code, of which people see 8 or 12 on an American package. */
const toProduct = (code: string): string =>
  (/^[01]\d{7}$/.test(code) ? restoreZeros(code) : code).padStart(13, "0");

/** Whether the item accepts a scanned code. One without a code of its own accepts any. */
export const takesCode = ({ calculatedItemFormula }: Scanned, { data, type }: ReadCode): boolean => {
  const expected = calculatedItemFormula?.trim();
  if (!expected || data.trim() === expected) return true;
  // Each platform's reader writes these two in its own way.
  const isProduct = type === BarcodeFormat.EAN13 || type === BarcodeFormat.UPCE;
  return isProduct && toProduct(data) === toProduct(expected);
};
