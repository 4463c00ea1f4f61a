import { type ReactNode, useEffect, useRef } from "react";
import {
  type KeyDownEvent,
  Pressable,
  type StyleProp,
  StyleSheet,
  View,
  type ViewInstance,
  type ViewStyle,
} from "react-native";
import { useAppTheme } from "../theme";
import { focusInside } from "./focus";

interface Props {
  /** Names the pop-up to those who cannot see it. */
  readonly accessibilityLabel: string | undefined;
  /** For a press beside the pop-up and for the Escape key. Without it only its own controls close it. */
  readonly onDismiss?: () => void;
  readonly onKeyDown?: (event: KeyDownEvent) => void;
  readonly shadeStyle?: StyleProp<ViewStyle>;
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/** Covers the screen with a shade and holds a pop-up above it. */
export const Layer = ({ accessibilityLabel, onDismiss, onKeyDown, shadeStyle, style, children }: Props) => {
  const { colors } = useAppTheme();
  const layer = useRef<ViewInstance>(null);
  useEffect(() => focusInside(layer.current), []);
  return (
    <View
      ref={layer}
      role="dialog"
      aria-modal
      aria-label={accessibilityLabel}
      tabIndex={-1}
      onKeyDown={(event) => {
        if (event.nativeEvent.key === "Escape" && onDismiss) onDismiss();
        else onKeyDown?.(event);
      }}
      style={[styles.layer, style]}
    >
      <Pressable
        aria-hidden
        tabIndex={-1}
        onPress={onDismiss}
        style={[styles.shade, { backgroundColor: colors.backdrop }, shadeStyle]}
      />
      {children}
    </View>
  );
};

const styles = StyleSheet.create({
  layer: { position: "absolute", inset: 0, outlineWidth: 0 },
  shade: { position: "absolute", inset: 0 },
});
