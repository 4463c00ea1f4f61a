import { StyleSheet } from "react-native";
import { type AppTheme, FOCUS_RING_INSIDE, layoutMetrics } from "../../components";

/** Shared by the rows of files and folders. */
export const rowSheet = ({ dark, colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      minHeight: layoutMetrics.sideDrawerRowHeight,
      flexDirection: "row",
      alignItems: "center",
      gap: 16,
      paddingHorizontal: 16,
      paddingVertical: 8,
      ...FOCUS_RING_INSIDE,
    },
    active: { backgroundColor: dark ? colors.blueA3 : colors.blue50 },
    texts: { flex: 1, minWidth: 0 },
    detail: { color: colors.textMuted },
  });
