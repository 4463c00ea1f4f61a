import type { ReactNode } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { TAB_HEIGHT } from "../frame/TabGroup";

/** A page for samples, which scrolls if there are many. */
export const SamplePage = ({ children }: { readonly children: ReactNode }) => (
  <ScrollView style={styles.page} contentContainerStyle={styles.content}>
    {children}
  </ScrollView>
);

const styles = StyleSheet.create({
  page: { flex: 1 },
  // Room to scroll the last sample out from under the tabs.
  content: { flexGrow: 1, padding: 16, paddingBottom: 16 + TAB_HEIGHT, gap: 24 },
});
