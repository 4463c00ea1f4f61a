const isNumber = (part: string): boolean => /^\d/.test(part);

const splitAtNumbers = (text: string): readonly string[] => text.match(/\d+|\D+/g) ?? [];

/** "Shelf 9" before "Shelf 10". Capitals come before small letters, in every language. */
export const compareNaturally = (one: string, other: string): number => {
  const [left, right] = [splitAtNumbers(one), splitAtNumbers(other)];
  for (const [at, part] of left.entries()) {
    const opposite = right[at];
    if (opposite === undefined) return 1;
    const byValue = isNumber(part) && isNumber(opposite) ? Number(part) - Number(opposite) : 0;
    if (byValue !== 0) return byValue;
    if (part !== opposite) return part < opposite ? -1 : 1;
  }
  return left.length - right.length;
};
