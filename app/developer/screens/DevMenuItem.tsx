/*
 * Draws one row of the tool list, at least 48 high.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { Text } from "../../components/Text";
import { type AppTheme, useDynamicStyleSheet } from "../../components/theme";
import { Touchable } from "../../components/Touchable";

interface Props {
  readonly text: string;
  readonly isSelected: boolean;
  readonly style?: StyleProp<ViewStyle>;
  readonly onPress: () => void;
}

/**
 * The selected row is marked by its background and, for assistive technology, as the current page.
 * The caller's `style` comes last and so overrides the row's own, which is how child rows get a
 * deeper indent.
 */
export const DevMenuItem = ({ text, isSelected, style, onPress }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <Touchable
      aria-current={isSelected ? "page" : undefined}
      onPress={onPress}
      style={[styles.row, isSelected && styles.selected, style]}
    >
      <Text variant="body2">{text}</Text>
    </Touchable>
  );
};

/**
 * A function of the theme, so that the divider and the selection take their colours from it.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      minHeight: 48,
      justifyContent: "center",
      paddingHorizontal: 16,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderColor: colors.divider,
    },
    selected: { backgroundColor: colors.blue50 },
  });
