import { StyleSheet, View, type ViewProps } from "react-native";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "./theme";

/** A panel on the background. */
export const Surface = ({ style, ...rest }: ViewProps) => {
  const styles = useDynamicStyleSheet(sheet);
  return <View {...rest} style={[styles.surface, style]} />;
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    surface: {
      overflow: "hidden",
      borderWidth: 1,
      borderColor: colors.divider,
      borderRadius: layoutMetrics.borderRadius.med,
      backgroundColor: colors.surface,
    },
  });
