/*
 * Opens and closes a drawer through one state flag. The button on the page sets it, while the
 * drawer, its header and a button in its content all get the same function that clears it. The
 * second page comes from the shared samples.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, Text } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { DrawerStates } from "../samples/DrawerStates";
import type { SandboxEntry } from "../types";

/**
 * A hundred lines, 0 to 99, give the drawer more content than a usual screen can hold.
 */
const NUMBERS = Array.from({ length: 100 }, (_, number) => number);

const DrawerSandbox = () => {
  // Starts as true, so the drawer is open as soon as the page appears.
  const [isOpen, setIsOpen] = useState(true);
  const close = () => setIsOpen(false);
  return (
    <View style={styles.page}>
      <Button onPress={() => setIsOpen(true)}>Open Drawer</Button>
      <Drawer visible={isOpen} onClose={close}>
        <Drawer.Header title="Drawer component" onClose={close} />
        <Drawer.Content>
          <Button onPress={close}>Close Drawer</Button>
          {NUMBERS.map((number) => (
            <Text key={number}>{number}</Text>
          ))}
        </Drawer.Content>
      </Drawer>
    </View>
  );
};

const styles = StyleSheet.create({ page: { alignItems: "flex-start", padding: 16 } });

const drawer: SandboxEntry = { name: "Drawer", components: { DrawerSandbox, States: DrawerStates } };

export default drawer;
