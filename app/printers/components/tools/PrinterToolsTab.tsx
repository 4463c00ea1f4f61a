import { StyleSheet } from "react-native";
import {
  type AppTheme,
  FOCUS_RING_INSIDE,
  layoutMetrics,
  Text,
  useDynamicStyleSheet,
} from "../../../components";
import { Touchable } from "../../../components/Touchable";

interface Props {
  readonly label: string;
  readonly isSelected: boolean;
  readonly onPress: () => void;
}

/** One of several tools that share a place. It stands in a `tablist`. */
export const PrinterToolsTab = ({ label, isSelected, onPress }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <Touchable
      role="tab"
      aria-selected={isSelected}
      onPress={onPress}
      style={[styles.tab, isSelected && styles.selected]}
    >
      <Text variant={isSelected ? "subtitle2" : "body2"} style={isSelected && styles.selectedLabel}>
        {label}
      </Text>
    </Touchable>
  );
};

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
    selected: { borderColor: colors.primary },
    selectedLabel: { color: colors.primary },
  });
