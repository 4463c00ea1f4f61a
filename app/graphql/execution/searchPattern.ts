import { foldText } from "../../core/text/search";

/** From letter to letter: Latin, Greek and Cyrillic ones, Latin ones with more accents, and apostrophes. */
const ALPHABETS = [
  ["'", "'"],
  ["A", "Z"],
  ["a", "ʯ"],
  ["Ά", "ӿ"],
  ["Ḁ", "ỿ"],
  ["’", "’"],
] as const;

/** All that count as one letter. Neighbours are written as a range, which the engine compares faster. */
const findLetters = (folded: string): string => {
  const ranges: [first: number, last: number][] = [];
  for (const [first, last] of ALPHABETS.map(
    (ends) => ends.map((end) => end.charCodeAt(0)) as [number, number],
  ))
    for (let code = first; code <= last; code += 1) {
      if (foldText(String.fromCharCode(code)) !== folded) continue;
      const latest = ranges.at(-1);
      if (latest?.[1] === code - 1) latest[1] = code;
      else ranges.push([code, code]);
    }
  return ranges
    .map((range) => [...new Set(range)].map((code) => String.fromCharCode(code)).join("-"))
    .join("");
};

const patterns = new Map<string, string>();

/** The pattern of GLOB for a letter: "[EÈ-Ëè-ë]" for "e", and more. What has a meaning in patterns stands for itself. */
const getPattern = (folded: string): string => {
  const known = patterns.get(folded);
  if (known !== undefined) return known;
  const letters = findLetters(folded) || ("*?[".includes(folded) ? folded : "");
  const pattern = letters === "" ? folded : `[${letters}]`;
  patterns.set(folded, pattern);
  return pattern;
};

/** The pattern of GLOB for texts that a search finds. */
export const createSearchPattern = (search: string): string =>
  `*${Array.from(foldText(search), getPattern).join("")}*`;
