/*
 * Places the three panels where `getPositions` puts them for the size of the window and the
 * focused panel. All three stay mounted, so one that is out of view keeps its state, such as an
 * open tab.
 */
import { StyleSheet, View } from "react-native";
import { type AppTheme, useDimensions, useDynamicStyleSheet } from "../../../../components";
import { checkIsVisible, getPositions, type Panel } from "../layout";
import { useSensorSettingsContext } from "../useSensorSettings";
import { DetailsPanel } from "./DetailsPanel";
import { SelectionPanel } from "./SelectionPanel";
import { SettingsPanel } from "./SettingsPanel";

/**
 * The order of the keys is the order of the panels in the tree, and so also the one for keyboards
 * and screen readers.
 */
const PANELS = { left: SelectionPanel, middle: DetailsPanel, right: SettingsPanel } as const;

/** Keeps people out of panels that wait beyond the edge. */
const AWAY = { inert: true, "aria-hidden": true };

/** The panels of the settings, as many beside each other as the window has room for. */
export const PanelMenu = () => {
  const styles = useDynamicStyleSheet(sheet);
  const window = useDimensions();
  const { panel: focused } = useSensorSettingsContext();
  const positions = getPositions(window, focused);
  return (
    <View style={styles.place}>
      {(Object.keys(PANELS) as Panel[]).map((name) => {
        const Content = PANELS[name];
        // A panel at 0 lies against the left edge and needs no dividing line.
        return (
          <View
            key={name}
            {...(!checkIsVisible(window, focused, name) && AWAY)}
            style={[styles.panel, positions[name], positions[name].left !== 0 && styles.apart]}
          >
            <Content />
          </View>
        );
      })}
    </View>
  );
};

/**
 * Hiding the overflow cuts off panels that are placed beyond the edge.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    place: { flex: 1, overflow: "hidden", backgroundColor: colors.surface },
    panel: { position: "absolute", top: 0, bottom: 0 },
    apart: { borderLeftWidth: 1, borderColor: colors.divider },
  });
