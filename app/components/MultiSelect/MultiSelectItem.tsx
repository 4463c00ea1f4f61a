import { Pressable, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from "react-native";
import { Icon, type IconName } from "../icon/Icon";
import { IconButton } from "../IconButton";
import { Text } from "../Text";
import { FOCUS_RING_INSIDE, layoutMetrics, useAppTheme } from "../theme";
import { useSingleTap } from "../useSingleTap";

export interface ItemIcon {
  readonly name: IconName;
  readonly color?: string;
}

export interface ItemStyles {
  readonly container?: StyleProp<ViewStyle>;
  readonly title?: StyleProp<TextStyle>;
  readonly description?: StyleProp<TextStyle>;
  readonly icon?: StyleProp<ViewStyle>;
}

interface Props {
  readonly label: string;
  readonly description?: string;
  readonly icon?: ItemIcon;
  readonly isSelected: boolean;
  readonly isDisabled?: boolean;
  readonly onPress: () => void;
  readonly onIconPress?: () => void;
  readonly checkboxColor?: string;
  readonly componentStyles?: ItemStyles;
  readonly maxNumberOfLines?: number;
}

export const MultiSelectItem = ({
  label,
  description,
  icon,
  isSelected,
  isDisabled = false,
  onPress,
  onIconPress,
  checkboxColor,
  componentStyles = {},
  maxNumberOfLines,
}: Props) => {
  const { colors } = useAppTheme();
  const toggle = useSingleTap(onPress);
  const tint = (color: string) => (isDisabled ? colors.disabled : color);
  return (
    <View style={[styles.row, componentStyles.container]}>
      <Pressable
        role="checkbox"
        aria-checked={isSelected}
        aria-label={label}
        disabled={isDisabled}
        onPress={() => toggle()}
        style={({ pressed }) => [styles.choice, pressed && styles.pressed]}
      >
        <Icon
          name={isSelected ? "checkbox-marked" : "checkbox-blank-outline"}
          color={tint(isSelected ? (checkboxColor ?? colors.primary) : colors.textMuted)}
        />
        <View style={styles.texts}>
          <Text
            numberOfLines={maxNumberOfLines}
            style={[{ color: tint(colors.text) }, componentStyles.title]}
          >
            {label}
          </Text>
          {description !== undefined && description !== "" && (
            <Text variant="body2" style={[{ color: tint(colors.textMuted) }, componentStyles.description]}>
              {description}
            </Text>
          )}
        </View>
        {icon && !onIconPress && (
          <View style={componentStyles.icon}>
            <Icon name={icon.name} color={tint(icon.color ?? colors.textMuted)} />
          </View>
        )}
      </Pressable>
      {icon && onIconPress && (
        <IconButton
          iconName={icon.name}
          size={layoutMetrics.icon.med}
          color={icon.color ?? colors.textMuted}
          disabled={isDisabled}
          accessibilityLabel={label}
          onPress={onIconPress}
          style={componentStyles.icon}
        />
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  choice: {
    flex: 1,
    minWidth: 0,
    minHeight: layoutMetrics.mainTarget,
    flexDirection: "row",
    alignItems: "center",
    gap: 16,
    paddingHorizontal: 16,
    paddingVertical: 8,
    ...FOCUS_RING_INSIDE,
  },
  pressed: { opacity: 0.7 },
  texts: { flex: 1, minWidth: 0 },
});
