import { StyleSheet } from "react-native";
import type { AppTheme } from "../../components";

export const CARD_RADIUS = 16;

/** The cards of the schedule: a grey one that tells something, and an outlined one that leads somewhere. */
export const cardSheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    told: {
      gap: 4,
      padding: 16,
      borderRadius: CARD_RADIUS,
      backgroundColor: colors.gray100,
    },
    outlined: {
      flexDirection: "row",
      alignItems: "center",
      gap: 16,
      padding: 14,
      borderWidth: 2,
      borderRadius: CARD_RADIUS,
      borderColor: colors.divider,
      backgroundColor: colors.surface,
    },
    texts: { flex: 1, minWidth: 0 },
    muted: { color: colors.textMuted },
  });
