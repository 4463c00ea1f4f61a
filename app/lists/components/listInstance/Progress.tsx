import { StyleSheet, View } from "react-native";
import { Text } from "../../../components";
import { ProgressRing } from "../../../components/ProgressRing";
import type { Fraction } from "./fractions";

interface Props {
  readonly fraction: Fraction;
  readonly textColor: string;
  readonly color: string;
  readonly unfilledColor: string;
}

/** "3/8" and the same as a ring. */
export const Progress = ({ fraction, textColor, color, unfilledColor }: Props) => (
  <View style={styles.progress}>
    <Text variant="subtitle2" style={[styles.count, { color: textColor }]}>
      {fraction.fractionString}
    </Text>
    <ProgressRing progress={fraction.fractionNumeric} color={color} unfilledColor={unfilledColor} />
  </View>
);

const styles = StyleSheet.create({
  progress: { flexDirection: "row", alignItems: "center", gap: 8 },
  count: { fontVariant: ["tabular-nums"] },
});
