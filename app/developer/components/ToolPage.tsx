import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { ROWS_COLUMN, useAppTheme } from "../../components";

/** The page of a tool that is made of rows. */
export const ToolPage = ({ children }: { readonly children: ReactNode }) => {
  const { colors } = useAppTheme();
  return (
    <ScrollView>
      <View style={[styles.rows, { backgroundColor: colors.surface }]}>{children}</View>
    </ScrollView>
  );
};

/** Gives other content between the rows the padding that rows have themselves. */
export const ToolSection = ({ children }: { readonly children: ReactNode }) => (
  <View style={styles.section}>{children}</View>
);

const styles = StyleSheet.create({
  rows: ROWS_COLUMN,
  section: { padding: 16, gap: 16 },
});
