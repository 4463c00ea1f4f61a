/*
 * Puts the limits of a value into words and draws them beside a check mark. `describeRange` builds
 * the sentence from whichever limits are finite numbers, and the component draws nothing when
 * there is no sentence. The mark is full only when there is a reading and `isTemperatureInRange`
 * accepts it.
 */
import { StyleSheet, View } from "react-native";
import { Icon, Text, typography, useAppTheme, useStylesheet } from "../../components";
import { numberToString } from "../../core/text/text";
import { t } from "../../core/translator";
import { getUnitDisplayName, isTemperatureInRange } from "../../listEngine/measurement";
import type { ProbeValue } from "../probes/Probe";
import { bySize } from "./bySize";

interface Props {
  readonly minValue?: number | null;
  readonly maxValue?: number | null;
  readonly temperature?: ProbeValue | null;
  /** The unit of both limits. */
  readonly type: string;
}

/** Undefined without any limit. */
export const describeRange = ({ minValue, maxValue, type }: Props): string | undefined => {
  // With `||` an empty display name falls back to the raw type as well, not just a missing one.
  const unit = getUnitDisplayName(type) || type;
  // Gives false or a text. The checks below look at the text, so a limit of 0 is not dropped for
  // being falsy. The `?? 0` only satisfies the type checker, as null and undefined have already
  // failed `isFinite`.
  const min = Number.isFinite(minValue) && numberToString(minValue ?? 0);
  const max = Number.isFinite(maxValue) && numberToString(maxValue ?? 0);
  if (min && max)
    return t("Must be between %{minValue} – %{maxValue}%{unit}", { minValue: min, maxValue: max, unit });
  if (min) return t("Must be above %{minValue}%{unit}", { minValue: min, unit });
  return max ? t("Must be below %{maxValue}%{unit}", { maxValue: max, unit }) : undefined;
};

/** The range for a value. A full check mark shows that the value is in it. */
export const TemperatureRange = (props: Props) => {
  const { minValue, maxValue, temperature, type } = props;
  const { colors } = useAppTheme();
  const styles = useStylesheet(SIZES);
  const text = describeRange(props);
  if (text === undefined) return null;
  // A missing reading looks the same as one outside the limits: an outlined mark in the muted
  // color.
  const isInRange = temperature != null && isTemperatureInRange(temperature, minValue, maxValue, type);
  const color = isInRange ? colors.secondary : colors.textMuted;
  return (
    <View style={layout.row}>
      <Icon name={isInRange ? "check-circle" : "check-circle-outline"} color={color} />
      <Text style={[styles.text, layout.text, { color }]}>{text}</Text>
    </View>
  );
};

const SIZES = bySize({
  small: { text: typography.body2 },
  medium: { text: typography.body1 },
  large: { text: typography.h6 },
});

/**
 * Shrinking lets a long sentence wrap inside the row instead of running past its edge.
 */
const layout = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", justifyContent: "center", gap: 8, paddingVertical: 4 },
  text: { flexShrink: 1 },
});
