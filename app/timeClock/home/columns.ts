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

/** Beside all of that a phone has no room for names in large letters: the rest stands below them then. */
export const HAS_LARGE_TEXT = TEXT_SCALE > 1.15;
export const twoLines = StyleSheet.create({
  row: { flexWrap: "wrap", alignContent: "center" },
  fullName: { flexBasis: "100%" },
});

export const ROW_PADDING = 16;
export const ROW_GAP = 8;
