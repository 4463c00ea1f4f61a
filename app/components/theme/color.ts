/** "#09F" as "#0099FF". */
export const unAbbreviateHex = (hex: string): string =>
  /^#[\da-f]{3}$/i.test(hex) ? hex.replaceAll(/[\da-f]/gi, "$&$&") : hex;

const toLinear = (channel: number): number =>
  channel <= 0.04045 ? channel / 12.92 : ((channel + 0.055) / 1.055) ** 2.4;

/** Relative luminance, as the contrast ratio of two colours takes it. */
export const getLuminance = (color: string): number => {
  const hex = unAbbreviateHex(color);
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((at) =>
    toLinear(Number.parseInt(hex.slice(at, at + 2), 16) / 255),
  );
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
};

const WHITE = "#FFFFFF";
const BLACK = "#1C1C1C";
/** Where white and black text are equally far from the background. */
const MIDDLE = Math.sqrt(1.05 * (getLuminance(BLACK) + 0.05)) - 0.05;

/** The text colour that is easier to read on a background. */
export const getForegroundColor = (background: string): string =>
  getLuminance(background) > MIDDLE ? BLACK : WHITE;

/** The colour with two hex digits of alpha in place of its own. */
export const adjustTransparency = (color: string, alpha: string): string =>
  unAbbreviateHex(color).slice(0, 7) + alpha;
