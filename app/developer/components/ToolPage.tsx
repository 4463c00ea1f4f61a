import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { ROWS_COLUMN, useAppTheme } from "../../components";

/** A tool that is a column of rows. */
export const ToolPage = ({ children }: { readonly children: ReactNode }) => {
  const { colors } = useAppTheme();
  return (
    <ScrollView>
      <View style={[styles.rows, { backgroundColor: colors.surface }]}>{children}</View>
    </ScrollView>
  );
};

/** What stands between rows and has no distance of its own to the edge. */
export const ToolSection = ({ children }: { readonly children: ReactNode }) => (
  <View style={styles.section}>{children}</View>
);

const styles = StyleSheet.create({
  rows: ROWS_COLUMN,
  section: { padding: 16, gap: 16 },
});
