import { useId } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";
import { type IconName, Text, Touchable, useDynamicStyleSheet } from "../../components";
import { cardSheet } from "./cardSheet";
import { IconCircle } from "./IconCircle";

interface Props {
  readonly title: string;
  readonly description: string;
  readonly iconName: IconName;
  /** Says what a press does. */
  readonly accessibilityLabel: string;
  readonly onPress: () => void;
  readonly style?: StyleProp<ViewStyle>;
}

/** Shown where a part of the dashboard has nothing to list. It leads to that part's screen all the same. */
export const EmptyStateCard = ({
  title,
  description,
  iconName,
  accessibilityLabel,
  onPress,
  style,
}: Props) => {
  const styles = useDynamicStyleSheet(cardSheet);
  const textsId = useId();
  return (
    <Touchable
      aria-label={accessibilityLabel}
      aria-describedby={textsId}
      onPress={onPress}
      style={[styles.outlined, style]}
    >
      <IconCircle iconName={iconName} />
      <View id={textsId} style={styles.texts}>
        <Text variant="subtitle1">{title}</Text>
        <Text variant="body2" style={styles.muted}>
          {description}
        </Text>
      </View>
    </Touchable>
  );
};
