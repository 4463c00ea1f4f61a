/*
 * Draws an outlined card that can be pressed as a whole, with an icon in a circle, a title with an
 * optional subtitle, and an arrow at the end. Its look comes from the sheet that other cards here
 * use too, and only the border colour is added on the spot.
 */
import { View } from "react-native";
import { Icon, type IconName, Text, Touchable, useAppTheme, useDynamicStyleSheet } from "../../components";
import { cardSheet } from "./cardSheet";
import { IconCircle } from "./IconCircle";

interface Props {
  readonly title: string;
  /**
   * Leave it undefined to have no second line; an empty string still draws a text.
   */
  readonly subtitle?: string;
  readonly leftIconName: IconName;
  readonly onPress: () => void;
}

/** A card that leads to something which takes several steps. */
export const LinkWidget = ({ title, subtitle, leftIconName, onPress }: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(cardSheet);
  return (
    <Touchable onPress={onPress} style={[styles.outlined, { borderColor: colors.primary }]}>
      <IconCircle iconName={leftIconName} />
      <View style={styles.texts}>
        <Text variant="subtitle1">{title}</Text>
        {subtitle !== undefined && <Text variant="body2">{subtitle}</Text>}
      </View>
      <Icon name="chevron-right" color={colors.primary} />
    </Touchable>
  );
};
