/*
 * Draws the coming days side by side in a colored band, each with its name, icon, sky, high and
 * low. The days keep the order in which they are passed.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { type AppTheme, Text, TEXT_SCALE, useAppTheme, useDynamicStyleSheet } from "../../../components";
import { t } from "../../../core/translator";
import { WeatherIcon } from "../../components/WeatherIcon";
import { describeDay } from "../../weather/describeDay";
import { describeSky } from "../../weather/describeSky";
import type { Day } from "../../weather/types";
import { formatTemperature, type TempUnit } from "./temperature";

interface Props {
  /**
   * No two may have the same dow, because it is the React key of the column.
   */
  readonly days: readonly Day[];
  readonly unit: TempUnit;
}

/** One column for each day; on phones they scroll sideways. */
export const Forecast = ({ days, unit }: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  return (
    <ScrollView horizontal style={styles.band} contentContainerStyle={styles.days}>
      {days.map(({ dow, condition, conditionKeywords, high, low }) => (
        <View key={dow} style={styles.day}>
          <Text variant="subtitle1" style={styles.text}>
            {describeDay(dow)}
          </Text>
          <WeatherIcon condition={conditionKeywords[0]} size={37} color={colors.white1} />
          <Text variant="body2" style={[styles.text, styles.condition]}>
            {describeSky(condition)}
          </Text>
          <Text style={styles.text}>{`${t("H")} ${formatTemperature(high, unit)}`}</Text>
          <Text style={styles.text}>{`${t("L")} ${formatTemperature(low, unit)}`}</Text>
        </View>
      ))}
    </ScrollView>
  );
};

/**
 * Columns share the width evenly but don't get narrower than minWidth, which grows with the text.
 * At a scale of 1, seven days need 784, and a narrower screen scrolls. The sky's text takes up the
 * spare height, so highs and lows line up across columns even if one description has more lines.
 */
const sheet = ({ dark, colors }: AppTheme) =>
  StyleSheet.create({
    band: { flexGrow: 0, backgroundColor: dark ? colors.blue200 : colors.blue800 },
    days: { flexGrow: 1 },
    day: { flex: 1, minWidth: 112 * TEXT_SCALE, alignItems: "center", gap: 8, padding: 12 },
    text: { color: colors.white1, textAlign: "center" },
    condition: { flexGrow: 1 },
  });
