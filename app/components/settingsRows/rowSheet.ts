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
      // With large texts what stands at the right may leave too little for the title.
      flexWrap: "wrap",
      alignItems: "center",
      gap: 16,
      padding: 16,
    },
    texts: { flexGrow: 1, flexShrink: 1, flexBasis: 140, minWidth: 0 },
    right: { alignItems: "flex-end" },
    muted: { color: colors.textMuted },
    below: { marginTop: 5 },
  });
