import { StyleSheet, View } from "react-native";
import { Icon, Text } from "../../../components";
import { ProgressRing } from "../../../components/ProgressRing";
import { t } from "../../../core/translator";
import type { Fraction } from "./fractions";

interface Props {
  readonly fraction: Fraction;
  readonly isSubmitted: boolean;
  /** All items are answered, or food was measured, but nobody has submitted the list. */
  readonly awaitsSubmission: boolean;
  readonly textColor: string;
  readonly color: string;
  readonly unfilledColor: string;
}

/** Progress as "3/8" and as a ring. The ring becomes a tick only when the list is submitted. */
export const Progress = ({
  fraction,
  isSubmitted,
  awaitsSubmission,
  textColor,
  color,
  unfilledColor,
}: Props) => (
  <View style={styles.progress}>
    {awaitsSubmission && (
      <Text variant="body2" style={{ color: textColor }}>
        {t("Not submitted")}
      </Text>
    )}
    <Text variant="subtitle2" style={[styles.count, { color: textColor }]}>
      {fraction.fractionString}
    </Text>
    {isSubmitted ? (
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
