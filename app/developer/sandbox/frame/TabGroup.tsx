/*
 * Draws a row of tabs and leaves the state to the caller, who says which tab is selected and what
 * a press does. The remaining view props go to the row, so the caller can place, turn and measure
 * it.
 */
import { StyleSheet, View, type ViewProps } from "react-native";
import { Text } from "../../../components/Text";
import { layoutMetrics } from "../../../components/theme";
import { Touchable } from "../../../components/Touchable";
import { useTheme } from "../core/theme";

/**
 * FrameContent works out the place of the upright tabs from this, so it must stay the real height
 * of the row.
 */
export const TAB_HEIGHT = 28;

interface Props extends Omit<ViewProps, "children"> {
  readonly tabs: readonly {
    readonly id: string;
    readonly title: string;
    /**
     * Background of the tab while it is selected; without it the theme's background is used.
     */
    readonly activeColor?: string;
    readonly isSelected: boolean;
    /**
     * Not called for the tab that is already selected.
     */
    readonly onPress: () => void;
  }[];
}

export const TabGroup = ({ tabs, style, ...rest }: Props) => {
  const { colors } = useTheme();
  return (
    <View {...rest} role="tablist" style={[styles.row, style]}>
      {tabs.map(({ id, title, activeColor = colors.background, isSelected, onPress }) => (
        <Touchable
          key={id}
          role="tab"
          aria-selected={isSelected}
          // Not disabled, or the tab would lose the focus when somebody chooses it.
          onPress={isSelected ? undefined : onPress}
          style={styles.area}
        >
          <View
            style={[
              styles.tab,
              { borderColor: colors.divider, backgroundColor: isSelected ? activeColor : colors.surface },
            ]}
          >
            <Text variant="caption" numberOfLines={1} style={{ color: colors.text }}>
              {title}
            </Text>
          </View>
        </Touchable>
      ))}
    </View>
  );
};

/**
 * The areas are higher than the row and aligned to its end, so the surplus stands out at the top.
 * With box-none the row takes no presses itself, and those beside the tabs reach the component
 * below.
 */
const styles = StyleSheet.create({
  row: { height: TAB_HEIGHT, flexDirection: "row", alignItems: "flex-end", pointerEvents: "box-none" },
  // Makes the area for a finger higher than the tab looks.
  area: {
    minWidth: layoutMetrics.touchTarget,
    height: layoutMetrics.touchTarget,
    justifyContent: "flex-end",
  },
  tab: {
    height: TAB_HEIGHT,
    justifyContent: "center",
    paddingHorizontal: 12,
    borderWidth: 1,
    borderBottomWidth: 0,
    borderTopLeftRadius: 4,
    borderTopRightRadius: 4,
  },
});
