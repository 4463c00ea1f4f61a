import { StyleSheet, TextInput, type TextInputProps } from "react-native";
import { layoutMetrics, typography } from "../../../components/theme";
import { useTheme } from "../core/theme";

/** What somebody types into. Its form item shows the label. */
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
