/*
 * Shows a muted overlay with centred content on top of a page with text.
 */
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components";
import { Overlay } from "../../../components/Overlay";
import type { SandboxEntry } from "../types";

const Muted = () => (
  <View style={styles.page}>
    <Text>What is below a muted overlay cannot be reached.</Text>
    <Overlay muted centerContent>
      <Text variant="subtitle1">Uploading</Text>
    </Overlay>
  </View>
);

/**
 * The minimum height leaves the overlay some room to cover even where flex gives the page none.
 */
const styles = StyleSheet.create({ page: { flex: 1, minHeight: 120, padding: 16 } });

const overlay: SandboxEntry = { name: "Overlay", components: { Muted } };

export default overlay;
