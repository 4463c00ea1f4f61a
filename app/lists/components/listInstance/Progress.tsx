import { StyleSheet, View } from "react-native";
import { Icon, Text } from "../../../components";
import { ProgressRing } from "../../../components/ProgressRing";
import type { Fraction } from "./fractions";

interface Props {
  readonly fraction: Fraction;
  readonly isDone: boolean;
  /** "Submitted" or "Not submitted", where people could take the ring alone for the other. */
  readonly submission?: string;
  readonly textColor: string;
  readonly color: string;
  readonly unfilledColor: string;
}

/** Progress as "3/8" and as a ring. The ring becomes a tick only when the list is submitted with nothing left open. */
export const Progress = ({ fraction, isDone, submission, textColor, color, unfilledColor }: Props) => (
  <View style={styles.progress}>
    {submission && !isDone && (
      <Text variant="body2" style={{ color: textColor }}>
        {submission}
      </Text>
    )}
    <Text variant="subtitle2" style={[styles.count, { color: textColor }]}>
      {fraction.fractionString}
    </Text>
    {isDone ? (
      <Icon name="check-circle" size={20} color={color} />
    ) : (
      <ProgressRing progress={fraction.fractionNumeric} color={color} unfilledColor={unfilledColor} />
    )}
  </View>
);

const styles = StyleSheet.create({
  progress: { flexDirection: "row", alignItems: "center", gap: 8 },
  count: { fontVariant: ["tabular-nums"] },
});
