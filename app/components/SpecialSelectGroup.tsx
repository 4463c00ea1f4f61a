import { useEffect, useEffectEvent, useState } from "react";
import { StyleSheet, View } from "react-native";
import { moveAmongRadios } from "./focus";
import { Icon, type IconName } from "./icon/Icon";
import { Text } from "./Text";
import { type AppTheme, layoutMetrics, useAppTheme, useDynamicStyleSheet } from "./theme";
import { Touchable } from "./Touchable";

interface Item<Value extends string | number> {
  readonly value: Value;
  readonly label: string;
  readonly description?: string;
  readonly icon?: IconName;
  /** Follows the description while the item is selected. */
  readonly warning?: string;
  readonly hideStatusIndicator?: boolean;
  /** Called for this item in place of the group's own handler. */
  readonly onPress?: () => void;
}

interface Props<Value extends string | number> {
  readonly items: readonly Item<Value>[];
  /** The group keeps the choice itself. It takes over this value each time it changes, unless it is missing. */
  readonly value?: Value;
  readonly onValueChange?: (value: Value) => void;
  readonly title?: string;
  readonly accessibilityLabel: string;
  /** Selects the only item there is. */
  readonly autoSelect?: boolean;
}

/** A choice of one among a few that need some words each. */
export const SpecialSelectGroup = <Value extends string | number>({
  items,
  value,
  onValueChange,
  title,
  accessibilityLabel,
  autoSelect = true,
}: Props<Value>) => {
  const only = autoSelect && items.length === 1 ? items[0] : undefined;
  const [selected, setSelected] = useState(only ? only.value : value);
  const [lastValue, setLastValue] = useState(value);
  if (value !== lastValue) {
    setLastValue(value);
    if (value) setSelected(value);
  }

  const report = (item: Item<Value>): void => {
    if (item.onPress) item.onPress();
    else onValueChange?.(item.value);
  };
  const reportOnly = useEffectEvent(() => {
    if (only) report(only);
  });
  useEffect(() => reportOnly(), []);

  return (
    <View role="radiogroup" onKeyDown={moveAmongRadios} aria-label={accessibilityLabel} style={layout.group}>
      {title !== undefined && <Text variant="subtitle1">{title}</Text>}
      {items.map((item) => (
        <SpecialSelectButton
          key={item.value}
          {...item}
          selected={item.value === selected}
          onPress={() => {
            setSelected(item.value);
            report(item);
          }}
        />
      ))}
    </View>
  );
};

interface ButtonProps extends Omit<Item<string | number>, "value"> {
  readonly selected: boolean;
  readonly onPress: () => void;
}

const SpecialSelectButton = ({
  label,
  description,
  icon,
  warning,
  hideStatusIndicator = false,
  selected,
  onPress,
}: ButtonProps) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  return (
    <Touchable
      role="radio"
      aria-checked={selected}
      aria-label={label}
      onPress={onPress}
      style={[styles.button, selected && styles.selected]}
    >
      {icon && <Icon name={icon} color={colors.primary} />}
      <View style={layout.texts}>
        <Text>{label}</Text>
        {description && (
          <>
            <Text variant="body2" style={{ color: colors.textMuted }}>
              {description}
            </Text>
            {warning && selected && (
              <Text variant="body2" style={{ color: colors.primary }}>
                {warning}
              </Text>
            )}
          </>
        )}
      </View>
      {!hideStatusIndicator && (
        <Icon
          name={selected ? "check-circle" : "radiobox-blank"}
          color={selected ? colors.secondary : colors.border}
        />
      )}
    </Touchable>
  );
};

const layout = StyleSheet.create({
  group: { alignSelf: "stretch", gap: 12 },
  texts: { flex: 1, minWidth: 0 },
});

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    button: {
      minHeight: layoutMetrics.mainTarget,
      flexDirection: "row",
      alignItems: "center",
      gap: 16,
      padding: 16,
      borderWidth: 1,
      borderRadius: layoutMetrics.borderRadius.sm,
      borderColor: colors.divider,
      backgroundColor: colors.surface,
    },
    selected: { borderColor: colors.primary },
  });
