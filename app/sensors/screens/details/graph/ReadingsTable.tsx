/*
 * Lists readings as rows of time and value in a scroll view of its own. It relies on points being
 * in order of time, the oldest first, because it simply reverses them. The first render takes a
 * short piece from the end, and React then renders the whole list in the background.
 */
import { useDeferredValue } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { type AppTheme, Text, useDynamicStyleSheet } from "../../../../components";
import { t } from "../../../../core/translator";
import { NO_READING_VALUE } from "../../../constants";
import type { Point, ShownReadings } from "./points";

/**
 * Points can't be null here, so the caller has to deal with loading and failure first.
 */
interface Props extends Omit<ShownReadings, "lines"> {
  readonly points: readonly Point[];
}

/** More rows than fit on the screen. The others are drawn afterwards, so that nobody waits for a whole month. */
const FIRST_ROWS = 30;

/** The readings of the graph in numbers, the newest first. */
export const ReadingsTable = ({ title, points, unit, formatTime }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  // The second argument is used for the first render only. It is cut from the end because those
  // rows stand on top once reversed: of 72 points, indexes 42 to 71 appear first. When points
  // change later, the previous list stays until the new rows are ready.
  const shown = useDeferredValue(points, points.slice(-FIRST_ROWS));
  return (
    <ScrollView nestedScrollEnabled tabIndex={0}>
      <View role="table" aria-label={title}>
        <View role="row" style={styles.row}>
          <Text role="columnheader" variant="subtitle2">
            {t("Time")}
          </Text>
          <Text role="columnheader" variant="subtitle2">
            {title}
          </Text>
        </View>
        {shown.toReversed().map(({ time, value }) => (
          <View key={time} role="row" style={styles.row}>
            <Text role="cell">{formatTime(time)}</Text>
            <Text role="cell">{value === null ? NO_READING_VALUE : `${value.toFixed(2)} ${unit}`}</Text>
          </View>
        ))}
      </View>
    </ScrollView>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      flexDirection: "row",
      justifyContent: "space-between",
      gap: 16,
      padding: 8,
      borderBottomWidth: 1,
      borderColor: colors.divider,
    },
  });
