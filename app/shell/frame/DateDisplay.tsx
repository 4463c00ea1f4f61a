import { StyleSheet, View } from "react-native";
import { Text, useAppTheme } from "../../components";
import { useCurrent } from "../../components/useCurrent";
import { now } from "../../core/time";

const MINUTE = 60_000;

/** Today, also on a screen that nobody turns off at night. */
export const DateDisplay = () => {
  const { colors } = useAppTheme();
  // A timer that ends at midnight would stand still while the device sleeps.
  const day = useCurrent(() => now().format("D MMM"), MINUTE);
  return (
    <View style={styles.date}>
      <Text variant="subtitle1">{now().format("ddd")}</Text>
      <Text variant="caption" style={{ color: colors.textMuted }}>
        {day}
      </Text>
    </View>
  );
};

const styles = StyleSheet.create({ date: { justifyContent: "center" } });
