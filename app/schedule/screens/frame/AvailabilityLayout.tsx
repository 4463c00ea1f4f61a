import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";

/** The column of each step in which somebody says when they can work, whether it scrolls or has something that does. */
export const AvailabilityLayout = ({ children }: { readonly children: ReactNode }) => (
  <View style={styles.step}>{children}</View>
);

const styles = StyleSheet.create({
  step: {
    flexGrow: 1,
    flexShrink: 1,
    minHeight: 0,
    width: "100%",
    maxWidth: 560,
    alignSelf: "center",
    gap: 16,
    padding: 16,
  },
});
