import { getRelativeLuminance } from "../../core/numbers/luminance";

/** "#09F" as "#0099FF". */
export const unAbbreviateHex = (hex: string): string =>
  /^#[\da-f]{3}$/i.test(hex) ? hex.replaceAll(/[\da-f]/gi, "$&$&") : hex;

/** As the contrast ratio of two colours takes it. */
export const getLuminance = (color: string): number => {
  const hex = unAbbreviateHex(color);
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((at) => Number.parseInt(hex.slice(at, at + 2), 16));
  return getRelativeLuminance(red, green, blue);
};

/** How far two colours stand apart, from 1 to 21. */
export const getContrast = (one: string, other: string): number => {
  const [low = 0, high = 0] = [getLuminance(one), getLuminance(other)].toSorted((a, b) => a - b);
  return (high + 0.05) / (low + 0.05);
};

/** What text needs to be read by people with weak eyes, or in glaring light. */
export const READABLE = 4.5;

/** What an icon needs to be seen: it is larger than letters. */
export const VISIBLE = 3;

const WHITE = "#FFFFFF";
/** Full black is readable on every background on which white is not. */
const BLACK = "#000000";

/** A text colour that is readable on a background. */
export const getForegroundColor = (background: string): string =>
  getContrast(WHITE, background) >= READABLE ? WHITE : BLACK;

/** A colour in which an icon can be seen on a background: white, as long as that will do. */
export const getIconForeground = (background: string): string =>
  getContrast(WHITE, background) >= VISIBLE ? WHITE : BLACK;

/** The colour with two hex digits of alpha in place of its own. */
export const adjustTransparency = (color: string, alpha: string): string =>
  unAbbreviateHex(color).slice(0, 7) + alpha;

/**
 * A colour from stored data, which has its six digits, or eight with alpha, with or without "#", as a style takes it.
 * What is no colour gives none.
 */
export const formatColor = (value: string | null | undefined): string | undefined => {
  const digits = value?.trim().replace(/^#/, "");
  return digits && /^([\da-f]{3}|[\da-f]{6}|[\da-f]{8})$/i.test(digits)
    ? unAbbreviateHex(`#${digits}`)
    : undefined;
};
