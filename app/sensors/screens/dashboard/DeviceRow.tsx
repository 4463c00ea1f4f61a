import type { ReactNode } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { type AppTheme, FOCUS_RING_INSIDE, useDynamicStyleSheet } from "../../../components";

interface Props {
  readonly left?: ReactNode;
  readonly right?: ReactNode;
  readonly onPress: () => void;
  readonly children: ReactNode;
}

/** One device of the list: its name with what there is to say, and how it is at the right. */
export const DeviceRow = ({ left, right, onPress, children }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      {left}
      <View style={styles.texts}>{children}</View>
      {right}
    </Pressable>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      minHeight: 64,
      flexDirection: "row",
      alignItems: "center",
      gap: 16,
      paddingHorizontal: 16,
      paddingVertical: 12,
      backgroundColor: colors.surface,
      ...FOCUS_RING_INSIDE,
    },
    pressed: { backgroundColor: colors.gray100 },
    texts: { flex: 1, minWidth: 0, gap: 2 },
  });
