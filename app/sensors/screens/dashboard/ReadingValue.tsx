import { StyleSheet, View } from "react-native";
import { Text, type TextVariant, useAppTheme } from "../../../components";
import type { ShownReading } from "./readings";
import { StateIcon } from "./StateIcon";

interface Props {
  readonly reading: ShownReading;
  readonly variant: TextVariant;
}

export const ReadingValue = ({ reading: { icon, text, state }, variant }: Props) => {
  const { colors } = useAppTheme();
  const color = {
    critical: colors.error,
    warning: colors.text,
    normal: colors.text,
    stale: colors.textMuted,
  }[state];
  return (
    <View style={styles.row}>
      <StateIcon name={icon} state={state} />
      <Text variant={variant} style={{ color }}>
        {text}
      </Text>
    </View>
  );
};

const styles = StyleSheet.create({ row: { flexDirection: "row", alignItems: "center", gap: 8 } });
