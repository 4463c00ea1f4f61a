import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";

/** The width of each step in which somebody says when they can work. */
export const AvailabilityLayout = ({ children }: { readonly children: ReactNode }) => (
  <View style={styles.step}>{children}</View>
);

const styles = StyleSheet.create({
  step: { flexGrow: 1, width: "100%", maxWidth: 560, alignSelf: "center", paddingHorizontal: 16 },
});
