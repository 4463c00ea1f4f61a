import type { ReactNode } from "react";
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Icon, type IconName } from "./icon/Icon";
import { Text } from "./Text";
import { lightTheme } from "./theme";

interface Props {
  readonly icon: IconName;
  readonly text: string;
  readonly onPress: () => void;
  readonly backgroundColor?: string;
  readonly textColor?: string;
  /** A chevron without it. */
  readonly right?: ReactNode;
  readonly style?: StyleProp<ViewStyle>;
}

const { white1, black2 } = lightTheme.colors;

/**
 * The strip at the bottom of the application that tells of a state and leads to its explanation. Its colours say what
 * kind of state, so they are the same in every theme.
 */
export const BottomBanner = ({
  icon,
  text,
  onPress,
  backgroundColor = white1,
  textColor = black2,
  right = <Icon name="chevron-right" size={20} color={textColor} />,
  style,
}: Props) => (
  <Pressable
    role="button"
    aria-label={text}
    onPress={onPress}
    style={({ pressed }) => [styles.banner, { backgroundColor }, style, pressed && styles.pressed]}
  >
    <Icon name={icon} size={20} color={textColor} />
    <Text variant="subtitle1" style={[styles.text, { color: textColor }]}>
      {text}
    </Text>
    <View>{right}</View>
  </Pressable>
);

const styles = StyleSheet.create({
  banner: { flexDirection: "row", alignItems: "center", padding: 16, outlineOffset: -3 },
  pressed: { opacity: 0.85 },
  text: { flex: 1, marginHorizontal: 16 },
});
