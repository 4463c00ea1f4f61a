/*
 * Draws a card for a schedule that is in force now: a ring with a bell in it, the time range and
 * the kinds of alerts that are off. The schedule supplies the badge and the alert types, the
 * period supplies the ring and the times, so the caller has to pass a period of that same
 * schedule. The card keeps no state and starts no timer; the ring moves on when the card is drawn
 * again.
 */
import { StyleSheet, View } from "react-native";
import { type AppTheme, Icon, Text, useAppTheme, useDynamicStyleSheet } from "../../../components";
import { ProgressRing } from "../../../components/ProgressRing";
import type { Period } from "../../../core/time/dailyWindow";
import { t } from "../../../core/translator";
import { ScheduleBadge } from "./ScheduleBadge";
import { type AlertSchedule, formatTimeRange, getAlertTypesText, getProgress } from "./schedules";

interface Props {
  readonly schedule: AlertSchedule;
  /** The period in which alerts are off. The ring shows how much of it has passed. */
  readonly period: Period;
}

export const AlertsOffCard = ({ schedule, period }: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View role="group" aria-label={t("Alerts Off")} style={styles.card}>
      <View>
        <ProgressRing
          size={80}
          thickness={7}
          progress={getProgress(period)}
          color={colors.primary}
          unfilledColor={colors.divider}
        />
        <View style={styles.icon}>
          <Icon name="bell-off-outline" size={32} color={colors.primary} />
        </View>
      </View>
      <View style={styles.texts}>
        <View style={styles.header}>
          <Text variant="subtitle1" style={styles.title}>
            {t("Alerts Off")}
          </Text>
          <ScheduleBadge schedule={schedule} />
        </View>
        <Text>{formatTimeRange(period)}</Text>
        <Text variant="caption" style={styles.types}>
          {getAlertTypesText(schedule)}
        </Text>
      </View>
    </View>
  );
};

/**
 * The icon's layer is absolute and fills the box of the ring, which is 80 wide, so the bell of 32
 * sits in the middle with 24 left on each side, clear of the ring's line of 7. With minWidth 0 the
 * texts can get narrower than their content and wrap beside the ring.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    card: {
      flexDirection: "row",
      alignItems: "center",
      gap: 16,
      padding: 16,
      borderWidth: 2,
      borderRadius: 10,
      borderColor: colors.primary,
      backgroundColor: colors.surface,
    },
    icon: { position: "absolute", inset: 0, alignItems: "center", justifyContent: "center" },
    texts: { flex: 1, minWidth: 0, gap: 4 },
    header: { flexDirection: "row", flexWrap: "wrap", justifyContent: "space-between", gap: 8 },
    title: { color: colors.primary },
    types: { color: colors.textMuted },
  });
