import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { ROWS_COLUMN } from "../../../components";

/** The column in which the schedule's screens have their cards. */
export const ScheduleContentWrapper = ({ children }: { readonly children: ReactNode }) => (
  <View style={styles.column}>{children}</View>
);

const styles = StyleSheet.create({ column: { ...ROWS_COLUMN, gap: 16, padding: 16 } });
