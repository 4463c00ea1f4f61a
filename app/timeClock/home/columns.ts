import { StyleSheet } from "react-native";

/** Widths for the table of people and its header. */
export const columns = StyleSheet.create({
  fullName: { flex: 5, minWidth: 0 },
  assignedItems: { flex: 1, minWidth: 44 },
  // Has room for "23h 59m".
  assignedTime: { flex: 1, minWidth: 66 },
  isClockedIn: { flex: 1, minWidth: 52 },
});

export const ROW_PADDING = 16;
export const ROW_GAP = 8;
