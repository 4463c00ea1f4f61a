/*
 * Draws one row of a radio list: the mark, the texts, an optional icon and, while selected,
 * content below. The row holds no state; its list says whether it is selected, and a press goes
 * back through callbacks. Colours are worked out from the state of the row first and the wishes of
 * option and list after that. The exported component is memoized, so a row is spared a new drawing
 * only if its list passes the same props again.
 */
import { type ReactNode, memo } from "react";
import { Pressable, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from "react-native";
import { Icon, type IconName } from "../icon/Icon";
import { IconButton } from "../IconButton";
import { Text } from "../Text";
import { FOCUS_RING_INSIDE, getForegroundColor, layoutMetrics, useAppTheme } from "../theme";

export type RadioValue = string | number | boolean;

export interface RadioOption<Value extends RadioValue> {
  readonly value: Value;
  readonly label: string;
  /**
   * Blank text counts as no details.
   */
  readonly details?: string;
  readonly disabled?: boolean;
  /** An icon at the end of the row. */
  readonly icon?: IconName;
  /**
   * Wins over the tints of the row, also when it is selected or disabled.
   */
  readonly iconColor?: string;
  /**
   * With this the icon becomes a button beside the radio, so pressing it does not select the
   * option. Without it the icon lies inside the radio and a press there selects.
   */
  readonly onIconPress?: () => void;
  /** Says what a press on the icon does, for screen readers. */
  readonly iconLabel?: string;
  /**
   * Also decides the colour of mark and texts while selected, so that they stand out from it.
   */
  readonly selectedBackgroundColor?: string;
  /** Shown below the option while it is selected. */
  readonly component?: ReactNode;
  /** Called for this option in place of the list's own handler. */
  readonly onValueChange?: (value: Value) => void;
}

/** How the rows of a list look. */
export interface RadioLook {
  /**
   * Used for the mark while the option is neither selected nor disabled.
   */
  readonly uncheckedColor?: string;
  /**
   * Applied after the tint, so a colour given here also replaces the selected and disabled colours
   * of the label.
   */
  readonly labelColorStyle?: StyleProp<TextStyle>;
  /**
   * Applied last, so a background given here covers `selectedBackgroundColor`.
   */
  readonly radioButtonContainerStyle?: StyleProp<ViewStyle>;
}

interface Props<Value extends RadioValue> extends RadioLook {
  readonly option: RadioOption<Value>;
  readonly isSelected: boolean;
  /** Not called for the option that is selected already. */
  readonly onSelect: (value: Value) => void;
  /** Called for the option that is selected already. */
  readonly onSelectAgain?: () => void;
}

/**
 * A press takes one of three ways: on the selected row it calls `onSelectAgain`, if there is one;
 * otherwise it calls the option's own `onValueChange`, or `onSelect` where the option has none.
 */
const Row = <Value extends RadioValue>({
  option,
  isSelected,
  onSelect,
  onSelectAgain,
  uncheckedColor,
  labelColorStyle,
  radioButtonContainerStyle,
}: Props<Value>) => {
  const { colors } = useAppTheme();
  const {
    value,
    label,
    details,
    disabled = false,
    icon,
    iconColor,
    onIconPress,
    iconLabel = label,
    component,
  } = option;
  const background = isSelected ? option.selectedBackgroundColor : undefined;
  // The primary colour suits the plain row; on a background of the option's own, a foreground is
  // derived from that background instead.
  const selectedColor = background ? getForegroundColor(background) : colors.primary;
  // The order matters: disabled beats selected, and selected beats the colour passed in. An
  // unselected, enabled label gets `colors.text`; the same label gets `selectedColor` once chosen.
  const tint = (otherwise: string) => (disabled ? colors.disabled : isSelected ? selectedColor : otherwise);
  // Guards both the drawn line and the spoken label, so blank details leave no empty line and no
  // trailing comma.
  const hasDetails = details !== undefined && details.trim() !== "";
  return (
    <View>
      <View style={[styles.row, { backgroundColor: background }, radioButtonContainerStyle]}>
        <Pressable
          role="radio"
          aria-checked={isSelected}
          aria-label={hasDetails ? `${label}, ${details}` : label}
          disabled={disabled}
          onPress={() => (isSelected ? onSelectAgain?.() : (option.onValueChange ?? onSelect)(value))}
          style={({ pressed }) => [styles.choice, pressed && styles.pressed]}
        >
          <Icon
            name={isSelected ? "radiobox-marked" : "radiobox-blank"}
            color={tint(uncheckedColor ?? colors.textMuted)}
          />
          <View style={styles.texts}>
            <Text style={[{ color: tint(colors.text) }, labelColorStyle]}>{label}</Text>
            {hasDetails && (
              <Text variant="body2" style={{ color: tint(colors.textMuted) }}>
                {details}
              </Text>
            )}
          </View>
          {icon && !onIconPress && <Icon name={icon} color={iconColor ?? tint(colors.textMuted)} />}
        </Pressable>
        {icon && onIconPress && (
          <IconButton
            iconName={icon}
            size={layoutMetrics.icon.med}
            color={iconColor ?? tint(colors.textMuted)}
            accessibilityLabel={iconLabel}
            onPress={onIconPress}
          />
        )}
      </View>
      {isSelected && component && <View style={styles.component}>{component}</View>}
    </View>
  );
};

/** Not drawn again while its list scrolls. */
export const RadioButton = memo(Row) as typeof Row;

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", borderRadius: layoutMetrics.borderRadius.sm },
  choice: {
    flex: 1,
    minWidth: 0,
    minHeight: layoutMetrics.touchTarget,
    flexDirection: "row",
    alignItems: "center",
    gap: 16,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderRadius: layoutMetrics.borderRadius.sm,
    ...FOCUS_RING_INSIDE,
  },
  pressed: { opacity: 0.7 },
  texts: { flex: 1, minWidth: 0 },
  component: { paddingLeft: 56, paddingRight: 16, paddingBottom: 12 },
});
