/** A text that sorts as the versions do: "3.120.5" gives "  3120  5". */
export const normalizeAppVersion = (version: string): string =>
  version
    .split(/[.-]/)
    .map((part) => (Number.isNaN(Number(part)) ? ` ${part}` : part.padStart(3)))
    .join("");

/** The first three numbers in a row, wherever they stand: a build "1.2.3.4" is version "1.2.3". */
export const findVersion = (text: string | undefined): string | undefined =>
  /\d+\.\d+\.\d+/.exec(text ?? "")?.[0];

const parse = (text: string): readonly number[] => {
  const version = findVersion(text);
  if (!version) throw new Error(`Not a version: ${text}`);
  return version.split(".").map(Number);
};

/** Equal but for what the tolerance allows. Counts as 0 wherever versions are ordered, and is told apart by `Object.is`. */
export const WITHIN_TOLERANCE = -0;

/**
 * 1 when `a` is newer, -1 when it is older, 0 when they are equal; false when one of them is missing. The tolerance says
 * for each of the three numbers how far `a` may lead, or lag where it is negative.
 */
export const compareVersion = (a: unknown, b: unknown, tolerance = "0.0.0"): number | false => {
  if (typeof a !== "string" || typeof b !== "string") return false;
  const [left, right] = [parse(a), parse(b)];
  const allowed = tolerance.split(".").map(Number);
  let result = 0;
  for (const [place, value] of left.entries()) {
    const difference = value - (right[place] ?? 0);
    const limit = allowed[place] ?? 0;
    if (difference === 0) continue;
    const isTolerated = difference * limit > 0 && Math.abs(difference) <= Math.abs(limit);
    if (!isTolerated) return Math.sign(difference);
    result = WITHIN_TOLERANCE;
  }
  return result;
};
