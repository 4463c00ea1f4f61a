/*
 * Shows the present weather in the middle of the space it gets: icon, sky, place, temperature and,
 * where known, the day's high and low. It keeps no state, and everything comes from its two props.
 */
import { StyleSheet, View } from "react-native";
import { type AppTheme, Text, useAppTheme, useDynamicStyleSheet } from "../../../components";
import { t } from "../../../core/translator";
import { WeatherIcon } from "../../components/WeatherIcon";
import { describeSky } from "../../weather/describeSky";
import type { CurrentConditions as Conditions } from "../../weather/types";
import { formatTemperature, type TempUnit } from "./temperature";

interface Props {
  readonly conditions: Conditions;
  /**
   * Only passed on to formatTemperature, so all three temperatures are in the same unit.
   */
  readonly unit: TempUnit;
}

export const CurrentConditions = ({ conditions, unit }: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  // High and low may each be missing. They are compared with undefined, not tested for truth, so a
  // high of 0 is still shown. With only a low, the line has just the "L" part and no gap before
  // it.
  const { conditionKeywords, conditionDescription, locationName, currentTemperature, high, low } = conditions;
  return (
    <View style={styles.content}>
      <WeatherIcon condition={conditionKeywords[0]} size={120} color={colors.white1} />
      <Text style={styles.large}>{describeSky(conditionDescription)}</Text>
      <Text variant="h6" style={styles.text}>
        {locationName}
      </Text>
      <Text style={styles.large}>{formatTemperature(currentTemperature, unit)}</Text>
      <Text variant="h6" style={styles.text}>
        {[
          high !== undefined && `${t("H")} ${formatTemperature(high, unit)}`,
          low !== undefined && `${t("L")} ${formatTemperature(low, unit)}`,
        ]
          .filter(Boolean)
          .join("  ")}
      </Text>
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    content: { flexGrow: 1, alignItems: "center", justifyContent: "center", padding: 16, gap: 8 },
    text: { color: colors.white1, textAlign: "center" },
    large: { color: colors.white1, textAlign: "center", fontSize: 40, lineHeight: 48 },
  });
