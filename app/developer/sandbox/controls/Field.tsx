/*
 * Draws the text input that the text, number and object controls share, in the sandbox's colours.
 * Other props pass through unchanged, and the caller's style comes last, so it wins over the
 * field's own.
 */
import { StyleSheet, TextInput, type TextInputProps } from "react-native";
import { layoutMetrics, typography } from "../../../components/theme";
import { useTheme } from "../core/theme";

/** A text field without a label, which its form item shows. */
export const Field = ({ style, ...rest }: TextInputProps) => {
  const { colors } = useTheme();
  return (
    <TextInput
      {...rest}
      style={[styles.field, { borderColor: colors.disabled, color: colors.text }, style]}
    />
  );
};

const styles = StyleSheet.create({
  field: {
    ...typography.body2,
    width: "100%",
    minHeight: layoutMetrics.touchTarget,
    padding: 8,
    borderWidth: 1,
    borderRadius: 4,
  },
});
