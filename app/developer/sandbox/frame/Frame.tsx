/*
 * Puts a toolbar over the chosen component and its panel. The component, the panels and the
 * toolbar items come from the shared sandbox state, while the layout is kept here and passed down
 * to FrameContent. The toolbar scrolls sideways when its items do not fit, and its first chip,
 * which changes the layout, is there whatever the plugins add.
 */
import { Fragment, useState } from "react";
import { ScrollView, StyleSheet, useWindowDimensions, View } from "react-native";
import { Icon } from "../../../components/icon/Icon";
import { getNext } from "../core/getNext";
import { useSandbox } from "../core/Sandbox";
import { useTheme } from "../core/theme";
import { Chip } from "./Chip";
import { FRAME_LAYOUTS, FrameContent, type FrameLayout } from "./FrameContent";
import { NoSelectionEmptyState } from "./NoSelectionEmptyState";
import { PHONE_WIDTH } from "./phoneWidth";

/** The chosen component below its tools. */
export const Frame = () => {
  const { colors } = useTheme();
  const { width } = useWindowDimensions();
  const { activeComponent, componentPanels, toolbarGroups } = useSandbox();
  // The width counts only when the frame is mounted: 599 starts with the panel below, 600 with the
  // panel beside. After that the chip decides, and its label names the layout that a press brings,
  // not the current one.
  const [layout, setLayout] = useState<FrameLayout>(width < PHONE_WIDTH ? "vertical" : "horizontal");
  // Must stay below the hooks, which have to run in every rendering, whether or not a component is
  // chosen.
  if (!activeComponent) return <NoSelectionEmptyState />;
  // One element used before each group, so the first group is also set apart from the layout chip.
  const divider = <View style={[styles.divider, { backgroundColor: colors.divider }]} />;
  return (
    <View style={styles.frame}>
      <ScrollView
        horizontal
        style={[styles.toolbar, { borderColor: colors.divider, backgroundColor: colors.background }]}
        contentContainerStyle={styles.tools}
      >
        <Chip
          aria-label={layout === "horizontal" ? "Panel below" : "Panel beside"}
          onPress={() => setLayout(getNext(FRAME_LAYOUTS, layout))}
          style={styles.tool}
        >
          <Icon name={layout === "horizontal" ? "view-split-vertical" : "view-split-horizontal"} />
        </Chip>
        {toolbarGroups.map(({ id, items }) => (
          <Fragment key={id}>
            {divider}
            {items.map(({ id: itemId, component: Item }) => (
              <Item key={itemId} style={styles.tool} />
            ))}
          </Fragment>
        ))}
      </ScrollView>
      <FrameContent layout={layout} activeComponent={activeComponent} componentPanels={componentPanels} />
    </View>
  );
};

const styles = StyleSheet.create({
  frame: { flex: 1, minWidth: 0 },
  toolbar: { flexGrow: 0, flexShrink: 0, borderBottomWidth: 1 },
  tools: { alignItems: "center", paddingHorizontal: 4 },
  tool: { marginRight: 4 },
  divider: { width: 1, height: 24, marginLeft: 2, marginRight: 6 },
});
