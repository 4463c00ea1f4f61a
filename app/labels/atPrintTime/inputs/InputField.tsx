import type { ReactNode } from "react";
import { Pressable, StyleSheet } from "react-native";
import {
  type AppTheme,
  FOCUS_RING_INSIDE,
  layoutMetrics,
  Text,
  useDynamicStyleSheet,
} from "../../../components";

interface Props {
  readonly label: string;
  /** The labels for which the value holds, if the print has several. */
  readonly names?: string;
  readonly isActive: boolean;
  /** Missing where only the control inside the row can be pressed. */
  readonly setActive?: () => void;
  /** False where the control inside the row gets the keyboard's focus. */
  readonly isStop?: boolean;
  readonly children: ReactNode;
}

/** The row of an input. A touch anywhere on it makes it the active one. */
export const InputField = ({ label, names, isActive, setActive, isStop = true, children }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <Pressable
      role={isStop ? "button" : undefined}
      aria-current={isActive || undefined}
      tabIndex={isStop ? 0 : -1}
      onPress={setActive}
      style={[styles.row, isActive && styles.activeRow]}
    >
      <Text variant="h6" style={isActive && styles.active}>
        {label}
      </Text>
      {children}
      {names && (
        <Text variant="body2" style={[styles.names, isActive && styles.active]}>
          {names}
        </Text>
      )}
    </Pressable>
  );
};

/** The width of the line that marks the active row. */
const LINE = 4;

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      minHeight: 64,
      flexDirection: "row",
      flexWrap: "wrap",
      alignContent: "center",
      alignItems: "center",
      justifyContent: "space-between",
      columnGap: layoutMetrics.margin.med,
      paddingVertical: 8,
      paddingLeft: layoutMetrics.padding.med + LINE,
      paddingRight: layoutMetrics.padding.med,
      ...FOCUS_RING_INSIDE,
    },
    activeRow: {
      paddingLeft: layoutMetrics.padding.med,
      borderLeftWidth: LINE,
      borderLeftColor: colors.primary,
    },
    names: { width: "100%" },
    active: { color: colors.primary },
  });
