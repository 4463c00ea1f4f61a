interface Scanned {
  /** What its code says. */
  readonly calculatedItemFormula?: string | null;
}

/** An item without a code of its own takes any. */
export const takesCode = ({ calculatedItemFormula }: Scanned, code: string): boolean => {
  const expected = calculatedItemFormula?.trim();
  return !expected || code.trim() === expected;
};
