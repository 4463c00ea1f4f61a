/*
 * Draws a pressable tile with an arrow and a label, in the same corner radius as the cards it
 * stands beside.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { Text, Touchable, useAppTheme } from "../../components";
import { t } from "../../core/translator";
import { CARD_RADIUS } from "./cardSheet";
import { IconCircle } from "./IconCircle";

interface Props {
  readonly onPress: () => void;
  /**
   * Applied last, so the caller can override the background and give the tile the size of its
   * neighbors, as it sets none itself.
   */
  readonly style?: StyleProp<ViewStyle>;
}

/** The last in a row of cards that shows only the first ones. */
export const ViewAllButton = ({ onPress, style }: Props) => {
  const { colors } = useAppTheme();
  return (
    <Touchable onPress={onPress} style={[styles.tile, { backgroundColor: colors.blue50 }, style]}>
      <IconCircle iconName="chevron-right" />
      <Text variant="button" style={{ color: colors.blue700 }}>
        {t("View all")}
      </Text>
    </Touchable>
  );
};

const styles = StyleSheet.create({
  tile: { alignItems: "center", justifyContent: "center", gap: 8, padding: 16, borderRadius: CARD_RADIUS },
});
