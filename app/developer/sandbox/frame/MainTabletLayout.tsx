/*
 * Lays the sandbox out for wide windows, with the menu always in view at the left. A press in the
 * menu goes straight to the shared setter, and Frame reads the new component from the same state,
 * so the two need no link here.
 */
import { StyleSheet, View } from "react-native";
import { useSandbox } from "../core/Sandbox";
import { useTheme } from "../core/theme";
import { Menu } from "../menu/Menu";
import type { SandboxEntry } from "../types";
import { Frame } from "./Frame";

export const MainTabletLayout = ({ components }: { readonly components: readonly SandboxEntry[] }) => {
  const { colors } = useTheme();
  const { setActiveComponent } = useSandbox();
  return (
    <View style={styles.row}>
      <View style={[styles.menu, { borderColor: colors.divider }]}>
        <Menu components={components} onPress={setActiveComponent} />
      </View>
      <Frame />
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: "row", minHeight: 0 },
  menu: { width: 250, borderRightWidth: 1 },
});
