import { StyleSheet, View } from "react-native";
import { type AppTheme, layoutMetrics, Text, useDynamicStyleSheet } from "../../../components";

/** Says something about the value beside it, such as its unit. */
export const InputFieldChip = ({ label }: { readonly label: string }) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.chip}>
      <Text variant="h6">{label}</Text>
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
