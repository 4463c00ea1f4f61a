import { StyleSheet, View } from "react-native";
import { Icon, type IconName, Text } from "../../components";

interface Props {
  readonly label: string;
  readonly value: string | number;
  readonly showIcon?: boolean;
  readonly iconName?: IconName;
  readonly iconColor?: string;
  readonly iconAccessibilityLabel?: string;
  readonly isHoursOverLimit?: boolean;
}

/** A figure and what it counts. */
export const DetailsRow = ({
  label,
  value,
  showIcon = false,
  iconName,
  iconColor,
  iconAccessibilityLabel,
  isHoursOverLimit = false,
}: Props) => (
  <View>
    <Text variant="body2">{label}</Text>
    <View style={[styles.value, isHoursOverLimit && styles.spread]}>
      {showIcon && iconName && (
        <Icon name={iconName} size={16} color={iconColor} accessibilityLabel={iconAccessibilityLabel} />
      )}
      <Text variant="subtitle1">{value}</Text>
    </View>
  </View>
);

const styles = StyleSheet.create({
  value: { flexDirection: "row", alignItems: "center", gap: 4 },
  spread: { justifyContent: "space-between" },
});
