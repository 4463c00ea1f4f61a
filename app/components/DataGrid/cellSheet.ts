import { StyleSheet } from "react-native";
import { type AppTheme, layoutMetrics, typography } from "../theme";

export const CELL_HEIGHT = layoutMetrics.tableRowHeight;

export const cellSheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    content: {
      height: CELL_HEIGHT,
      flexDirection: "row",
      alignItems: "center",
      paddingHorizontal: 8,
    },
    atEnd: { justifyContent: "flex-end" },
    text: { flexShrink: 1 },
    placeholder: { flexShrink: 1, color: colors.textMuted },
    input: {
      ...typography.body1,
      flex: 1,
      minWidth: 0,
      height: "100%",
      // The frame of the cell shows the focus.
      outlineWidth: 0,
      color: colors.text,
    },
    inputAtEnd: { textAlign: "right" },
  });
