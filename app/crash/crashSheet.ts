/*
 * Builds the styles of the crash page and its contacts from the theme, so that their colours
 * follow it.
 */
import { StyleSheet } from "react-native";
import { type AppTheme, layoutMetrics } from "../components/theme";

/**
 * The greatest width of the text, message and buttons. A screen 320 wide leaves 288 between the
 * paddings of 16, which they fill; on one 800 wide they stop at 343.
 */
const COLUMN = 343;

export const crashSheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    screen: { flex: 1, backgroundColor: colors.background },
    page: { alignItems: "center", paddingTop: 64, paddingHorizontal: 16, paddingBottom: 24 },
    icon: { marginBottom: 16 },
    column: { width: "100%", maxWidth: COLUMN },
    centred: { textAlign: "center" },
    description: { marginTop: 8, marginBottom: 24, textAlign: "center", color: colors.textMuted },
    message: {
      width: "100%",
      maxWidth: COLUMN,
      marginBottom: 24,
      padding: 8,
      borderWidth: 1,
      borderColor: colors.red200,
      borderRadius: layoutMetrics.borderRadius.mini,
    },
    actions: { width: "100%", maxWidth: COLUMN, gap: 16 },
    failure: { textAlign: "center", color: colors.error },
    contacts: { marginTop: 24, alignItems: "center" },
    hint: { textAlign: "center", color: colors.textMuted },
  });
