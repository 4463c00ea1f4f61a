import type { Ref } from "react";
import {
  Pressable,
  type PressableProps,
  type StyleProp,
  type ViewInstance,
  type ViewStyle,
} from "react-native";
import { HOLDABLE } from "./theme";
import { useHold } from "./useHold";

export interface TouchableProps extends Omit<PressableProps, "style"> {
  readonly ref?: Ref<ViewInstance>;
  readonly activeOpacity?: number;
  readonly style?: StyleProp<ViewStyle>;
}

/** Something that can be pressed, and fades while it is. */
export const Touchable = ({ activeOpacity = 0.7, style, role = "button", ...rest }: TouchableProps) => (
  <Pressable
    {...rest}
    {...useHold(rest.onLongPress)}
    role={role}
    style={({ pressed }) => [rest.onLongPress && HOLDABLE, style, pressed && { opacity: activeOpacity }]}
  />
);
