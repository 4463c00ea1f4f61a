import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Text, useAppTheme } from "../../components";
import { now } from "../../core/time";
import { clock } from "../../platform/clock";

/** Today, also on a screen that nobody turns off at night. */
export const DateDisplay = () => {
  const { colors } = useAppTheme();
  const [today, setToday] = useState(now);
  useEffect(() => {
    const midnight = today.endOf("day").valueOf() + 1;
    const timer = clock.setTimeout(() => setToday(now()), midnight - clock.now());
    return () => clock.clearTimeout(timer);
  }, [today]);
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
