import type { TextStyle } from "react-native";
import { screen } from "../../platform/screen";
import "./page.css";

const FONT_FAMILY = screen.fontFamily("Open Sans");

/** How many times as large as usual texts are, for what holds a text and can't grow with it. */
export const TEXT_SCALE = screen.textScale();
const scaled = (fontSize: number, lineHeight: number) => ({
  fontSize: fontSize * TEXT_SCALE,
  lineHeight: lineHeight * TEXT_SCALE,
});
const regular = (fontSize: number, lineHeight: number) =>
  ({ fontFamily: FONT_FAMILY, fontWeight: "400", ...scaled(fontSize, lineHeight) }) satisfies TextStyle;
const strong = (fontSize: number, lineHeight: number) =>
  ({ fontFamily: FONT_FAMILY, fontWeight: "600", ...scaled(fontSize, lineHeight) }) satisfies TextStyle;

const body = regular(16, 24);
const subtitle = strong(16, 24);

/** Line heights are multiples of 4, so that texts keep to the grid. "a" are numbers read from across the room. */
export const typography = {
  a1: strong(96, 112),
  a2: strong(72, 84),
  a3: strong(60, 72),
  h1: strong(48, 56),
  h2: strong(40, 48),
  h3: strong(34, 44),
  h4: strong(28, 36),
  h5: strong(24, 32),
  h6: strong(20, 28),
  subtitle1: subtitle,
  subtitle,
  subtitle2: strong(14, 20),
  /** What a checklist asks. */
  question: regular(18, 26),
  /** The name of a label. */
  tile: { ...strong(16, 20), letterSpacing: 0.15 },
  /** A long one: five lines fit between the marks of a small tile. */
  longTile: strong(13, 15),
  body1: body,
  body,
  body2: regular(14, 20),
  caption: regular(13, 16),
  button: strong(16, 24),
  overline: { ...strong(12, 16), letterSpacing: 1, textTransform: "uppercase" },
} as const satisfies Record<string, TextStyle>;

export type TextVariant = keyof typeof typography;
