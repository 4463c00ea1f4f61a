import { StyleSheet } from "react-native";
import { TEXT_SCALE } from "../../components";

/** All columns but the name's have to fit beside each other on the narrowest phone. */
export const COLUMN_SCALE = Math.min(TEXT_SCALE, 1.8);

/** Widths for the table of people and its header. */
export const columns = StyleSheet.create({
  fullName: { flex: 5, minWidth: 0 },
  assignedItems: { flex: 0.6, minWidth: 44 * COLUMN_SCALE },
  // Has room for "23h 59m".
  assignedTime: { flex: 1.4, minWidth: 66 * COLUMN_SCALE },
  // Has room for "СМЕНА".
  isClockedIn: { flex: 1, minWidth: 62 * COLUMN_SCALE },
});

export const ROW_PADDING = 16;
export const ROW_GAP = 8;

/** What all columns but the name's need beside each other. */
export const getRestWidth = (hasStatus: boolean): number => {
  const { assignedItems, assignedTime, isClockedIn } = columns;
  const width = 2 * ROW_PADDING + assignedItems.minWidth + ROW_GAP + assignedTime.minWidth;
  return hasStatus ? width + ROW_GAP + isClockedIn.minWidth : width;
};

export const HAS_LARGE_TEXT = TEXT_SCALE > 1.15;

/** Has room for a picture, and for "Hannah" beside it. */
const LEAST_NAME_WIDTH = 120;

/** A phone has no room for names beside all of that in large letters, or when its page is enlarged: the rest stands below them then. */
export const needsTwoLines = (width: number, hasStatus: boolean): boolean =>
  HAS_LARGE_TEXT || width < getRestWidth(hasStatus) + LEAST_NAME_WIDTH;
export const twoLines = StyleSheet.create({
  row: { flexWrap: "wrap", alignContent: "center" },
  fullName: { flexBasis: "100%" },
});
