interface Scanned {
  /** The text of the item's code. */
  readonly calculatedItemFormula?: string | null;
}

/** Whether the item accepts a scanned code. One without a code of its own accepts any. */
export const takesCode = ({ calculatedItemFormula }: Scanned, code: string): boolean => {
  const expected = calculatedItemFormula?.trim();
  return !expected || code.trim() === expected;
};
