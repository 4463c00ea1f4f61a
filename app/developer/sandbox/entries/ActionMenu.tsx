/*
 * Shows an action menu with two fixed actions and a press handler that does nothing. The page
 * takes the whole height, so that the menu has a full screen's room to place itself in.
 */
import { StyleSheet, View } from "react-native";
import { ActionMenu } from "../../../components/ActionMenu";
import { TAB_HEIGHT } from "../frame/TabGroup";
import type { SandboxEntry } from "../types";

const ACTIONS = [
  { id: 0, icon: "plus", label: "Add a gateway" },
  { id: 1, icon: "delete", label: "Remove gateways" },
] as const;

const ActionMenuSandbox = () => (
  <View style={styles.page}>
    <ActionMenu actions={ACTIONS} onPress={() => {}} />
  </View>
);

// Keeps the button in the corner clear of the tabs.
const styles = StyleSheet.create({ page: { flex: 1, marginRight: TAB_HEIGHT } });

const actionMenu: SandboxEntry = { name: "Action Menu", components: { ActionMenuSandbox } };

export default actionMenu;
