/*
 * Draws a bordered row with an icon and a short text, in the colours of the theme.
 */
import { StyleSheet, View } from "react-native";
import { Icon, Text, useAppTheme } from "../../../components";

/** What people should know before they go on. */
export const Hint = ({ text }: { readonly text: string }) => {
  const { colors } = useAppTheme();
  return (
    <View style={[styles.hint, { borderColor: colors.divider }]}>
      <Icon name="lightbulb-on" color={colors.primary} />
      <Text variant="caption" style={styles.text}>
        {text}
      </Text>
    </View>
  );
};

/**
 * `flex: 1` gives the text the width left beside the icon, so long hints wrap instead of running
 * out of the box.
 */
const styles = StyleSheet.create({
  hint: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    padding: 12,
    borderWidth: 1,
    borderRadius: 8,
  },
  text: { flex: 1 },
});
