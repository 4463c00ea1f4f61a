import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";

interface Props {
  /** For the steps in which people change their availability. */
  readonly isStep?: boolean;
  readonly children?: ReactNode;
}

/** The column for the content of every screen, whether the screen scrolls as a whole or holds a list. */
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
