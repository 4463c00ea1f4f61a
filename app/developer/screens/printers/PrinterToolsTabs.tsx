/*
 * Draws the bar above a printer's tools: a tab for each entry of `TOOLS` and a menu with the
 * settings of the status checks. The bar keeps no state of its own. A press pushes a new path, and
 * the selected tab follows from that path.
 */
import { StyleSheet, View } from "react-native";
import { type AppTheme, useDynamicStyleSheet, usePromisePortal } from "../../../components";
import { MenuButton } from "../../../components/Menu";
import { PrinterToolsTab } from "../../../printers/components/tools/PrinterToolsTab";
import { useHistory, useLocation } from "../../../router";
import { ConfigureStatusChecksDrawer } from "./ConfigureStatusChecksDrawer";
import { pathOf, TOOLS } from "./paths";

export const PrinterToolsTabs = ({ printerId }: { readonly printerId: string }) => {
  const history = useHistory();
  // A tab is selected if the path ends with its name, as "/status-checks" does in
  // ".../Line/status-checks". The slash in the comparison makes the whole last segment count.
  const { pathname } = useLocation();
  const { showPortal } = usePromisePortal();
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.header}>
      <View role="tablist" style={styles.tabs}>
        {TOOLS.map(({ name, label }) => (
          <PrinterToolsTab
            key={name}
            label={label}
            isSelected={pathname.endsWith(`/${name}`)}
            onPress={() => history.push(pathOf(printerId, name))}
          />
        ))}
      </View>
      <MenuButton
        accessibilityLabel="More"
        options={[
          { text: "Configure Status Checks", onPress: () => showPortal(ConfigureStatusChecksDrawer) },
        ]}
      />
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    header: {
      flexDirection: "row",
      alignItems: "center",
      borderBottomWidth: 1,
      borderColor: colors.divider,
      backgroundColor: colors.surface,
    },
    tabs: { flex: 1, flexDirection: "row", flexWrap: "wrap" },
  });
