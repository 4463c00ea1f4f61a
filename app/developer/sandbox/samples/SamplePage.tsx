import type { ReactNode } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { TAB_HEIGHT } from "../frame/TabGroup";

/** Samples away from the edges of the frame, which scroll where there are many. */
export const SamplePage = ({ children }: { readonly children: ReactNode }) => (
  <ScrollView style={styles.page} contentContainerStyle={styles.content}>
    {children}
  </ScrollView>
);

const styles = StyleSheet.create({
  page: { flex: 1 },
  // The last sample can be scrolled out from under the tabs.
  content: { flexGrow: 1, padding: 16, paddingBottom: 16 + TAB_HEIGHT, gap: 24 },
});
