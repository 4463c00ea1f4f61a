/*
 * Shows a short label on a small grey background, which the weight row uses for its unit and for
 * the text of its warning.
 */
import { StyleSheet, View } from "react-native";
import { type AppTheme, layoutMetrics, Text, useDynamicStyleSheet } from "../../../components";

interface Props {
  readonly label: string;
  readonly textVariant?: "h6" | "body";
}

/** A short text beside a value, such as its unit. */
export const InputFieldChip = ({ label, textVariant = "h6" }: Props) => {
  // The style sheet is a function of the theme, so the grey comes from the theme's colours.
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.chip}>
      <Text variant={textVariant}>{label}</Text>
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    chip: {
      paddingHorizontal: 8,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.gray200,
    },
  });
