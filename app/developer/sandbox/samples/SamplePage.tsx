import type { ReactNode } from "react";
import { ScrollView, StyleSheet } from "react-native";

/** Samples away from the edges of the frame, which scroll where there are many. */
export const SamplePage = ({ children }: { readonly children: ReactNode }) => (
  <ScrollView style={styles.page} contentContainerStyle={styles.content}>
    {children}
  </ScrollView>
);

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { flexGrow: 1, padding: 16, gap: 24 },
});
