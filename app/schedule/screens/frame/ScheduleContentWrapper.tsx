import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";

interface Props {
  /** One of those in which somebody says when they can work. */
  readonly isStep?: boolean;
  readonly children?: ReactNode;
}

/** The column in which a screen of the schedule stands, whether it scrolls as a whole or has a list that does. */
export const ScheduleContentWrapper = ({ isStep = false, children }: Props) => (
  <View style={[styles.column, isStep && styles.step]}>{children}</View>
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
  step: { maxWidth: 560, gap: 16 },
});
