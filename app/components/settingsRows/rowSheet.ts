import { StyleSheet } from "react-native";
import { type AppTheme, layoutMetrics } from "../theme";

/** What both kinds of settings rows look like. */
export const rowSheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: { borderBottomWidth: 1, borderBottomColor: colors.divider },
    pressed: { backgroundColor: colors.gray100 },
    content: {
      minHeight: layoutMetrics.touchTarget,
      flexDirection: "row",
      alignItems: "center",
      gap: 16,
      padding: 16,
    },
    texts: { flex: 1, minWidth: 0 },
    right: { alignItems: "flex-end" },
    muted: { color: colors.textMuted },
    below: { marginTop: 5 },
  });
