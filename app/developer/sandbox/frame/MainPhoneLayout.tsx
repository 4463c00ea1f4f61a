/*
 * Lays the sandbox out for narrow windows: a bar with the menu button and the name of the active
 * component, the frame below it, and the menu in a drawer. The choice is kept in the shared
 * sandbox state, from which Frame reads it, so nothing is passed to Frame here. Only whether the
 * drawer is open is local.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Drawer, DrawerPosition } from "../../../components/Drawer";
import { IconButton } from "../../../components/IconButton";
import { Text } from "../../../components/Text";
import { useSandbox } from "../core/Sandbox";
import { useTheme } from "../core/theme";
import { Menu } from "../menu/Menu";
import type { SandboxEntry } from "../types";
import { Frame } from "./Frame";

export const MainPhoneLayout = ({ components }: { readonly components: readonly SandboxEntry[] }) => {
  const { colors } = useTheme();
  // Undefined until something is chosen; the bar then shows just its button.
  const { activeComponent, setActiveComponent } = useSandbox();
  const [isChoosing, setIsChoosing] = useState(false);
  const close = () => setIsChoosing(false);
  return (
    <>
      <View style={[styles.bar, { borderColor: colors.divider, backgroundColor: colors.background }]}>
        <IconButton iconName="menu" accessibilityLabel="All components" onPress={() => setIsChoosing(true)} />
        {activeComponent && (
          <Text numberOfLines={1} style={[styles.title, { color: colors.text }]}>
            {activeComponent.group}
            {"\u00A0|\u00A0"}
            <Text style={{ color: colors.disabled }}>{activeComponent.name}</Text>
          </Text>
        )}
      </View>
      <Frame />
      <Drawer
        visible={isChoosing}
        position={DrawerPosition.Left}
        width={250}
        accessibilityLabel="Components"
        onClose={close}
      >
        <Menu
          components={components}
          onPress={(component) => {
            // The choice also closes the drawer, which would otherwise go on covering the
            // component. Closing it by onClose leaves the active component as it was.
            setActiveComponent(component);
            close();
          }}
        />
      </Drawer>
    </>
  );
};

const styles = StyleSheet.create({
  bar: { minHeight: 48, flexDirection: "row", alignItems: "center", borderBottomWidth: 1 },
  title: { flex: 1, minWidth: 0 },
});
