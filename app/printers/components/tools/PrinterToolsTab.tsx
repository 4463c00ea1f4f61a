/*
 * Draws a pressable label with the tab role, underlined while selected. It keeps no selection
 * itself: the parent passes isSelected and has to change it in onPress.
 */
import { StyleSheet } from "react-native";
import {
  type AppTheme,
  FOCUS_RING_INSIDE,
  layoutMetrics,
  Text,
  useDimensions,
  useDynamicStyleSheet,
} from "../../../components";
import { Touchable } from "../../../components/Touchable";

interface Props {
  readonly label: string;
  readonly isSelected: boolean;
  readonly onPress: () => void;
}

/** A tab for one of several tools. It has to be in a `tablist`. */
export const PrinterToolsTab = ({ label, isSelected, onPress }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { isMobile } = useDimensions();
  // Later styles win, so selected must follow tab to replace the transparent border.
  return (
    <Touchable
      role="tab"
      aria-selected={isSelected}
      onPress={onPress}
      style={[styles.tab, isMobile && styles.narrow, isSelected && styles.selected]}
    >
      <Text variant={isSelected ? "subtitle2" : "body2"} style={isSelected && styles.selectedLabel}>
        {label}
      </Text>
    </Touchable>
  );
};

/**
 * The bottom border is 2 wide even when not selected, only transparent, so that choosing a tab
 * changes a color and does not move its label.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    tab: {
      minHeight: layoutMetrics.touchTarget,
      justifyContent: "center",
      paddingHorizontal: 16,
      borderBottomWidth: 2,
      borderColor: "transparent",
      ...FOCUS_RING_INSIDE,
    },
    narrow: { paddingHorizontal: 8 },
    selected: { borderColor: colors.primary },
    selectedLabel: { color: colors.primary },
  });
