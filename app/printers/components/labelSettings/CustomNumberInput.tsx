/*
 * Shows a number field between a minus and a plus button. The caller owns the value as text, so
 * unfinished input can stand in the field, and typing and stepping both report through the same
 * callback.
 */
import { StyleSheet, View } from "react-native";
import { IconButton, TextInput, useAppTheme } from "../../../components";
import { toLength } from "../../../core/numbers/numberText";
import { t } from "../../../core/translator";
import { stepNumber } from "../../labelSizeChoice";

interface Props {
  readonly label: string;
  /** The number as it was typed. */
  readonly value: string;
  readonly onChange: (text: string) => void;
  readonly min?: number;
}

/** A number that can be typed, or changed by one. */
export const CustomNumberInput = ({ label, value, onChange, min = 0 }: Props) => {
  const { colors } = useAppTheme();
  // Minus is blocked once the whole part is down to the minimum: with a minimum of 1, "1.5" gives
  // 1 and blocks it, while "2" doesn't. Empty or unreadable text counts as 0. The minimum holds
  // only for this button, not for typing. Typed text that `toLength` turns down is answered with
  // the old value, so the field stays as it was.
  return (
    <View style={styles.row}>
      <IconButton
        iconName="minus-circle-outline"
        size={28}
        color={colors.primary}
        accessibilityLabel={t("Less: %{label}", { label })}
        disabled={Math.floor(Number(value) || 0) <= min}
        onPress={() => onChange(stepNumber(value, -1))}
      />
      <View style={styles.field}>
        <TextInput
          label={label}
          inputMode="decimal"
          autoCorrect={false}
          value={value}
          onChangeText={(text) => onChange(toLength(text) ?? value)}
        />
      </View>
      <IconButton
        iconName="plus-circle-outline"
        size={28}
        color={colors.primary}
        accessibilityLabel={t("More: %{label}", { label })}
        onPress={() => onChange(stepNumber(value, 1))}
      />
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "flex-end", gap: 8 },
  field: { flex: 1 },
});
