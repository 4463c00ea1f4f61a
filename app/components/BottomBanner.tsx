import type { ReactNode } from "react";
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Icon, type IconName } from "./icon/Icon";
import { Text } from "./Text";
import { FOCUS_RING_INSIDE, useAppTheme } from "./theme";

interface Props {
  readonly icon: IconName;
  readonly text: string;
  readonly onPress: () => void;
  readonly backgroundColor?: string;
  readonly textColor?: string;
  /** Drawn at the right end. By default it is a chevron. */
  readonly right?: ReactNode;
  readonly style?: StyleProp<ViewStyle>;
}

/** The strip at the bottom of the application that tells of a state and leads to its explanation. */
export const BottomBanner = ({ icon, text, onPress, backgroundColor, textColor, right, style }: Props) => {
  const { colors } = useAppTheme();
  const color = textColor ?? colors.text;
  return (
    <Pressable
      role="button"
      aria-label={text}
      onPress={onPress}
      style={({ pressed }) => [
        styles.banner,
        { backgroundColor: backgroundColor ?? colors.surface },
        style,
        pressed && styles.pressed,
      ]}
    >
      <Icon name={icon} size={20} color={color} />
      <Text variant="subtitle1" style={[styles.text, { color }]}>
        {text}
      </Text>
      <View>{right ?? <Icon name="chevron-right" size={20} color={color} />}</View>
    </Pressable>
  );
};

const styles = StyleSheet.create({
  banner: { flexDirection: "row", alignItems: "center", padding: 16, ...FOCUS_RING_INSIDE },
  pressed: { opacity: 0.85 },
  text: { flex: 1, marginHorizontal: 16 },
});
