/*
 * Holds the type sizes that measuring and styling share, so that a panel is drawn with the sizes
 * it was measured with. They are strings because they serve as keys to the styled sizes;
 * findPanelLayout turns them into numbers.
 */
import type { TextSize } from "../sizes";
import type { Indent, TabularVariant } from "./variants";

/** Points. */
interface TypeSizes {
  readonly title: TextSize;
  readonly text: TextSize;
  readonly small: TextSize;
  readonly calories: TextSize;
  readonly caloriesValue: TextSize;
}

const SIZES: TypeSizes = { title: "14", text: "8", small: "6", calories: "12", caloriesValue: "20" };
const CONDENSED: TypeSizes = { title: "12", text: "7", small: "6", calories: "10", caloriesValue: "17" };

export const getTypeSizes = ({ isCondensed }: TabularVariant): TypeSizes => (isCondensed ? CONDENSED : SIZES);

/** The height of a line, as a multiple of the type size. */
export const LINE_HEIGHT = 1.15;

/** Points. */
export const INDENTS: Readonly<Record<Indent, TextSize>> = { singleIndent: "6", doubleIndent: "12" };
