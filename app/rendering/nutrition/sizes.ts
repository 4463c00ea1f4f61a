/**
 * Turns points into printer dots and lists the text sizes of a panel as pixel lengths.
 */
const INCHES_OF_A_POINT = 1 / 72;

/** Always up to a whole dot. */
const inchesToPixelsForPrinter = (inches: number, dpi: number): number => Math.ceil(dpi * inches);

/**
 * 6 points at 203 dpi are 16.9 dots and become 17.
 */
export const fontSizeToPixelsForPrinter = (points: number, dpi: number): number =>
  inchesToPixelsForPrinter(points * INCHES_OF_A_POINT, dpi);

/**
 * The type of the size names is derived from this list, so a size added here reaches both the type
 * and the table.
 */
const WHOLE_SIZES = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 16, 17, 18, 19, 20, 22] as const;
export type TextSize = "-1/2" | "-1/4" | "1/4" | "1/2" | `${(typeof WHOLE_SIZES)[number]}`;

const POINTS: readonly (readonly [TextSize, number])[] = [
  ["-1/2", -0.5],
  ["-1/4", -0.25],
  ["1/4", 0.25],
  ["1/2", 0.5],
  ...WHOLE_SIZES.map((points) => [`${points}`, points] as const),
];

/** Lengths for style sheets by their points. */
export const calculateTextSizes = (dpi: number): Readonly<Record<TextSize, string>> =>
  Object.fromEntries(
    POINTS.map(([name, points]) => [name, `${fontSizeToPixelsForPrinter(points, dpi)}px`]),
  ) as Record<TextSize, string>;
