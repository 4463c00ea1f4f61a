import { useEffect, useReducer } from "react";
import { StyleSheet, View } from "react-native";
import { Text, useAppTheme } from "../../components";
import { useTranslationListener } from "../../components/useTranslationListener";
import { now } from "../../core/time";
import { clock } from "../../platform/clock";

/** Today, also on a screen that nobody turns off at night. */
export const DateDisplay = () => {
  const { colors } = useAppTheme();
  useTranslationListener();
  const [, drawAgain] = useReducer((count: number) => count + 1, 0);
  const today = now();
  const midnight = today.endOf("day").valueOf() + 1;
  useEffect(() => {
    const timer = clock.setTimeout(drawAgain, midnight - clock.now());
    return () => clock.clearTimeout(timer);
  }, [midnight]);
  return (
    <View style={styles.date}>
      <Text variant="subtitle1">{today.format("ddd")}</Text>
      <Text variant="caption" style={{ color: colors.textMuted }}>
        {today.format("D MMM")}
      </Text>
    </View>
  );
};

const styles = StyleSheet.create({ date: { justifyContent: "center" } });
