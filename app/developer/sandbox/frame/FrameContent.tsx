/*
 * Divides the frame between the component and the active panel, side by side or one above the
 * other. The tabs lie over the lower edge of the component, or upright along its right edge, and a
 * press on one stores its id in the shared sandbox state, from which the panel is found again.
 */
import { useState } from "react";
import { ScrollView, StyleSheet, View, type ViewStyle } from "react-native";
import { useSandbox } from "../core/Sandbox";
import { useTheme } from "../core/theme";
import type { ActiveComponent, ComponentPanel } from "../types";
import { ComponentArea } from "./ComponentArea";
import { TAB_HEIGHT, TabGroup } from "./TabGroup";

/** The place of the panel: to the right of the component, or below it. */
export const FRAME_LAYOUTS = ["horizontal", "vertical"] as const;
export type FrameLayout = (typeof FRAME_LAYOUTS)[number];

interface Props {
  readonly layout: FrameLayout;
  readonly activeComponent: ActiveComponent;
  readonly componentPanels: readonly ComponentPanel[];
}

export const FrameContent = ({ layout, activeComponent, componentPanels }: Props) => {
  const { colors } = useTheme();
  const { activePanel, setActivePanel } = useSandbox();
  // Measured by onLayout, which reports the width before the turn, so turning the tabs does not
  // change it.
  const [tabsWidth, setTabsWidth] = useState(0);
  // Before any choice the first panel is open. An id that matches no panel, or an empty list,
  // gives undefined, and then neither tabs nor panel are drawn.
  const panel =
    activePanel === undefined ? componentPanels[0] : componentPanels.find(({ id }) => id === activePanel);
  const isHorizontal = layout === "horizontal";
  return (
    <View style={[styles.fill, isHorizontal && styles.row]}>
      <View style={[styles.fill, styles.row]}>
        <ComponentArea activeComponent={activeComponent} />
        {panel && (
          <TabGroup
            tabs={componentPanels.map(({ id, title, activeTabColor }) => ({
              id,
              title,
              activeColor: activeTabColor,
              isSelected: id === panel.id,
              onPress: () => setActivePanel(id),
            }))}
            onLayout={({ nativeEvent }) => setTabsWidth(nativeEvent.layout.width)}
            style={isHorizontal ? [styles.upright, turnUpright(tabsWidth)] : styles.below}
          />
        )}
      </View>
      {panel && (
        <ScrollView
          style={[
            isHorizontal ? styles.column : styles.half,
            { borderColor: colors.divider, backgroundColor: colors.background },
          ]}
        >
          <panel.component />
        </ScrollView>
      )}
    </View>
  );
};

/**
 * Turns a row at the lower right corner, so that it reads upwards along the right edge. It is hidden until its width is
 * known.
 */
const turnUpright = (width: number): ViewStyle => {
  // The turn is about the centre. For tabs 228 wide and 28 high the move is 100: the centre goes
  // from 114 to 14 from the right edge, which is half the height.
  const move = { translateX: (width - TAB_HEIGHT) / 2 };
  // The second move follows the turned axis, so it goes up: the centre rises from 14 to 114 above
  // the bottom, and the tabs end exactly in the corner.
  return { opacity: width === 0 ? 0 : 1, transform: [move, { rotate: "270deg" }, move] };
};

const styles = StyleSheet.create({
  fill: { flex: 1, minWidth: 0, minHeight: 0 },
  row: { flexDirection: "row" },
  upright: { position: "absolute", right: 0, bottom: 0 },
  below: { position: "absolute", left: 0, bottom: 0 },
  column: { flexGrow: 0, width: 250, borderLeftWidth: 1 },
  half: { flex: 1, borderTopWidth: 1 },
});
