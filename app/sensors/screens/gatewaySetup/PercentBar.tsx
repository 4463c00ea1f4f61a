/*
 * Turns a count and its total into a rounded percentage, which sets the width of the bar, its text
 * and the value for screen readers.
 */
import { StyleSheet, View } from "react-native";
import { type AppTheme, Text, useDynamicStyleSheet } from "../../../components";
import { t } from "../../../core/translator";

interface Props {
  readonly current: number;
  /**
   * Must be above 0, since `current` is divided by it.
   */
  readonly total: number;
}

/** A bar that shows how much is done, with the percentage in its filled part. */
export const PercentBar = ({ current, total }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  // For 2 of 3 this gives 67. Nothing limits the result, so `current` has to lie between 0 and
  // `total` to keep within the announced range of 0 to 100.
  const percentage = Math.round((current / total) * 100);
  return (
    <View
      role="progressbar"
      aria-label={t("Progress")}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percentage}
      style={styles.track}
    >
      <View style={[styles.bar, { width: `${percentage}%` }]}>
        <Text variant="subtitle2" numberOfLines={1} style={styles.text}>{`${percentage} %`}</Text>
      </View>
    </View>
  );
};

/**
 * The radius is half the height, which makes the ends round, and `overflow` cuts the filled part
 * to that shape.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    track: {
      height: 30,
      alignSelf: "stretch",
      borderRadius: 15,
      overflow: "hidden",
      backgroundColor: colors.gray200,
    },
    bar: {
      height: "100%",
      justifyContent: "center",
      alignItems: "flex-end",
      backgroundColor: colors.blue500,
    },
    text: { paddingHorizontal: 12, color: colors.white1 },
  });
