import { StyleSheet, View } from "react-native";
import { Text, useAppTheme } from "../../components";
import { useCurrent } from "../../components/useCurrent";
import { now } from "../../core/time";

const MINUTE = 60_000;

/** Today's date, which also changes on a screen that is on all night. */
export const DateDisplay = () => {
  const { colors } = useAppTheme();
  // Looks every minute: a timer until midnight would stop while the device sleeps.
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
