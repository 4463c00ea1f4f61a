import type { ReactNode } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Text } from "../Text";
import { FOCUS_RING_INSIDE, useDynamicStyleSheet } from "../theme";
import { Touchable } from "../Touchable";
import { rowSheet } from "./rowSheet";

interface Props {
  readonly title: string;
  readonly description?: string;
  /** Drawn at the right end. */
  readonly children?: ReactNode;
  readonly onRowPress?: () => void;
  readonly onTitlePress?: () => void;
  /** Disables what is at the right end. A press on the row still works and can say why. */
  readonly isDisabled?: boolean;
  readonly disabledMessage?: string;
}

/** A settings row: texts at the left, anything at the right. */
export const SplitRow = ({
  title,
  description,
  children,
  onRowPress,
  onTitlePress,
  isDisabled = false,
  disabledMessage,
}: Props) => {
  const styles = useDynamicStyleSheet(rowSheet);
  const texts = (
    <>
      <Text style={isDisabled && styles.muted}>{title}</Text>
      {isDisabled && disabledMessage && (
        <Text variant="caption" style={[styles.muted, styles.below]}>
          {disabledMessage}
        </Text>
      )}
      {description !== undefined && (
        <Text variant="caption" style={[styles.muted, styles.below]}>
          {description}
        </Text>
      )}
    </>
  );
  const content = (
    <View style={[styles.content, layout.passing]}>
      {onTitlePress && !isDisabled ? (
        <Touchable onPress={onTitlePress} style={styles.texts}>
          {texts}
        </Touchable>
      ) : (
        <View style={[styles.texts, onRowPress && layout.through]}>{texts}</View>
      )}
      {children !== undefined && (
        <View style={[styles.right, isDisabled && layout.faded]} {...(isDisabled && OUT_OF_REACH)}>
          {children}
        </View>
      )}
    </View>
  );
  if (!onRowPress) return <View style={styles.row}>{content}</View>;
  // Not one button: what stands at the right has presses of its own.
  return (
    <View style={styles.row}>
      <Pressable
        role="button"
        aria-label={title}
        onPress={onRowPress}
        style={({ pressed }) => [layout.cover, pressed && styles.pressed]}
      />
      {content}
    </View>
  );
};

/** Disables controls for touch, mouse, keyboard and screen readers. */
export const OUT_OF_REACH = { inert: true, "aria-disabled": true, pointerEvents: "none" } as object;

const layout = StyleSheet.create({
  cover: { position: "absolute", inset: 0, ...FOCUS_RING_INSIDE },
  passing: { pointerEvents: "box-none" },
  faded: { opacity: 0.38 },
  through: { pointerEvents: "none" },
});
