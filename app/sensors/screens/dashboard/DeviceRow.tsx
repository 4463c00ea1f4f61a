import type { ReactNode } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { type AppTheme, FOCUS_RING_INSIDE, useDynamicStyleSheet } from "../../../components";

interface Props {
  readonly left?: ReactNode;
  readonly right?: ReactNode;
  readonly onPress: () => void;
  /** The device's name, and what tells it from others. */
  readonly children: ReactNode;
  /** Sentences, which get the whole width. */
  readonly notes?: ReactNode;
}

/** The row of one device in the list, with its state at the right. */
export const DeviceRow = ({ left, right, onPress, children, notes }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={styles.header}>
        {left}
        <View style={styles.texts}>{children}</View>
        {right}
      </View>
      {notes}
    </Pressable>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      minHeight: 64,
      justifyContent: "center",
      gap: 4,
      paddingHorizontal: 16,
      paddingVertical: 12,
      backgroundColor: colors.surface,
      ...FOCUS_RING_INSIDE,
    },
    header: { flexDirection: "row", alignItems: "center", gap: 16 },
    pressed: { backgroundColor: colors.gray100 },
    texts: { flex: 1, minWidth: 0 },
  });
