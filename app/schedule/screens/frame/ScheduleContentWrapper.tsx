import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";

/** The column in which a screen of the schedule stands, whether it scrolls as a whole or has a list that does. */
export const ScheduleContentWrapper = ({ children }: { readonly children?: ReactNode }) => (
  <View style={styles.column}>{children}</View>
);

const styles = StyleSheet.create({
  column: {
    flexGrow: 1,
    flexShrink: 1,
    minHeight: 0,
    width: "100%",
    maxWidth: 720,
    alignSelf: "center",
    gap: 24,
    padding: 16,
  },
});
