/*
 * Shows the latest refusal for as long as it holds. The provider doesn't remove a refusal when
 * inputs change; each render here decides whether it is out of date.
 */
import { StyleSheet } from "react-native";
import { useSelector } from "react-redux";
import { type AppTheme, layoutMetrics, Text, useDynamicStyleSheet } from "../../components";
import { useAtPrintTime } from "./AtPrintTimeProvider";
import { findWeightProblem } from "./scale/weighing";
import { useWeightScale } from "./scale/WeightScaleProvider";
import { selectInputs } from "./state/atPrintTime";

/** Shows why something was refused, without covering the keys that people need to correct it. */
export const RefusalLine = () => {
  const styles = useDynamicStyleSheet(sheet);
  const { refusal } = useAtPrintTime();
  const inputs = useSelector(selectInputs);
  const scaleProblem = findWeightProblem(useWeightScale(), { inputs });
  // Compares identity and not content, so it relies on the store replacing the inputs object when
  // one of them changes.
  if (!refusal || (refusal.cause !== "labels" && refusal.inputs !== inputs)) return null;
  // Another problem of the scale hides the line too, as the old reason no longer fits.
  if (refusal.cause === "scale" && refusal.reason !== scaleProblem) return null;
  return (
    <Text key={refusal.number} role="alert" variant="subtitle1" style={styles.line}>
      {refusal.reason}
    </Text>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    line: {
      paddingVertical: 8,
      paddingHorizontal: layoutMetrics.padding.med,
      textAlign: "center",
      color: colors.error,
    },
  });
