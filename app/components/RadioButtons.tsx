/*
 * Draws a radio group from a list of options and leaves the choice to the parent: `value` comes
 * in, a press reports the new one through `onValueChange`, and the mark moves once the parent
 * passes that value back. The selected option can open further content below its row.
 */
import type { ReactNode } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, type IconName } from "./icon/Icon";
import { Text } from "./Text";
import { type AppTheme, layoutMetrics, useAppTheme, useDynamicStyleSheet } from "./theme";

export interface RadioOption<Value> {
  readonly value: Value;
  readonly label: string;
  readonly details?: string;
  readonly icon?: IconName;
  /**
   * A disabled option can still be the selected one. It then keeps its mark and its `component`,
   * but cannot be pressed.
   */
  readonly disabled?: boolean;
  /** Shown below the option while it is selected. */
  readonly component?: ReactNode;
}

interface Props<Value> {
  /**
   * Values must also differ as strings, since `String(value)` is the React key: 1 and "1" would
   * collide.
   */
  readonly data: readonly RadioOption<Value>[];
  /**
   * With `null`, no option is marked.
   */
  readonly value: Value | null;
  /**
   * Not called for a press on the option that is selected already.
   */
  readonly onValueChange: (value: Value) => void;
  readonly accessibilityLabel: string;
}

/** One of a few. */
export const RadioButtons = <Value extends string | number | boolean>({
  data,
  value: chosen,
  onValueChange,
  accessibilityLabel,
}: Props<Value>) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View role="radiogroup" aria-label={accessibilityLabel} style={styles.group}>
      {data.map(({ value, label, details, icon, disabled = false, component }) => {
        // Strict comparison, so the number 1 does not select an option whose value is "1".
        const isSelected = value === chosen;
        // Disabled comes before selected, so a selected option that is disabled gets the disabled
        // colour. The radio mark and the icon at the end share this tint.
        const tint = disabled ? colors.disabled : isSelected ? colors.primary : colors.textMuted;
        return (
          <View key={String(value)}>
            <Pressable
              role="radio"
              aria-checked={isSelected}
              aria-label={label}
              disabled={disabled}
              onPress={() => isSelected || onValueChange(value)}
              style={({ pressed }) => [
                styles.option,
                isSelected && styles.selected,
                pressed && styles.pressed,
              ]}
            >
              <Icon name={isSelected ? "radiobox-marked" : "radiobox-blank"} color={tint} />
              <View style={styles.texts}>
                <Text variant="subtitle1" style={disabled && { color: colors.disabled }}>
                  {label}
                </Text>
                {details && (
                  <Text variant="body2" style={styles.details}>
                    {details}
                  </Text>
                )}
              </View>
              {icon && <Icon name={icon} color={tint} />}
            </Pressable>
            {isSelected && component && <View style={styles.component}>{component}</View>}
          </View>
        );
      })}
    </View>
  );
};

/**
 * `selected` and `pressed` follow `option` in the style list, so their border and background win.
 * `minWidth: 0` lets long texts shrink and wrap instead of pushing the icon out of the row.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    group: { alignSelf: "stretch", gap: 8 },
    option: {
      minHeight: layoutMetrics.mainTarget,
      flexDirection: "row",
      alignItems: "center",
      gap: 16,
      paddingHorizontal: 16,
      paddingVertical: 12,
      borderWidth: 1,
      borderColor: colors.divider,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.surface,
    },
    selected: { borderColor: colors.primary, backgroundColor: colors.blue50 },
    pressed: { opacity: 0.7 },
    texts: { flex: 1, minWidth: 0 },
    details: { color: colors.textMuted },
    component: { paddingTop: 12, paddingLeft: 56 },
  });
