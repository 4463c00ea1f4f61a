/*
 * Shows the sums of a pay period below its days: regular pay, overtime and unpaid breaks on one
 * side, and the total on the other. The sums arrive finished in total, and this code just decides
 * which of them to show and how to write them.
 */
import { StyleSheet, View } from "react-native";
import { type AppTheme, Text, useDynamicStyleSheet } from "../../components";
import { t } from "../../core/translator";
import { getFormattedDurationHrsMinsShort } from "../rules/durations";
import { displayHoursInDecimalFormat, getBreakDuration } from "./cardDays";
import type { Stats } from "./stats";

/** The sums of a pay period. */
export const TotalsFooter = ({ total }: { readonly total: Stats }) => {
  const styles = useDynamicStyleSheet(sheet);
  const breakDuration = getBreakDuration(total);
  // Overtime has its line as soon as there is a level of it, even with no hours in it yet, whereas
  // breaks need a duration above zero. The total stands in decimal hours and again in hours and
  // minutes, so 10.75 is also 10 h 45 m.
  return (
    <View style={styles.footer}>
      <View style={styles.parts}>
        <Part name={t("Regular pay")} duration={total.regularDuration} />
        {total.overtimeLevels.length > 0 && (
          <Part name={t("Overtime pay")} duration={total.overtimeDuration} isOvertime />
        )}
        {breakDuration > 0 && <Part name={t("Unpaid breaks")} duration={breakDuration} />}
      </View>
      <View style={styles.total}>
        <Text variant="subtitle2">{t("Total")}</Text>
        <Text variant="h5">{displayHoursInDecimalFormat(total.totalDuration)}</Text>
        {/* In minutes too, like the days above. */}
        <Text variant="body2" style={styles.muted}>
          {getFormattedDurationHrsMinsShort(total.totalDuration)}
        </Text>
      </View>
    </View>
  );
};

interface PartProps {
  readonly name: string;
  /**
   * In seconds. It is written in decimal hours with two places, so 12:55 hours become 12.92.
   */
  readonly duration: number;
  readonly isOvertime?: boolean;
}

/**
 * One line with its name on the left and its hours on the right. A long name gives way, so the
 * hours keep their width.
 */
const Part = ({ name, duration, isOvertime = false }: PartProps) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.part}>
      <Text variant="body2" style={[styles.name, isOvertime && styles.overtime]}>
        {name}
      </Text>
      <Text variant="subtitle2" style={isOvertime && styles.overtime}>
        {displayHoursInDecimalFormat(duration)}
      </Text>
    </View>
  );
};

/**
 * Used by the footer and by each Part.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    footer: {
      flexDirection: "row",
      alignItems: "center",
      gap: 24,
      padding: 16,
      borderTopWidth: 1,
      borderTopColor: colors.divider,
    },
    parts: { flex: 1, gap: 4 },
    part: { flexDirection: "row", justifyContent: "space-between", gap: 8 },
    name: { flexShrink: 1 },
    overtime: { color: colors.error },
    total: { alignItems: "flex-end" },
    muted: { color: colors.textMuted },
  });
