/*
 * Shows the label as a note, with the value's level naming the theme colour behind it.
 */
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components/Text";
import { type SandboxColors, useTheme } from "../core/theme";
import type { ControlProps } from "./types";

export const InfoControl = ({ label, value }: ControlProps<{ readonly level: keyof SandboxColors }>) => (
  <View style={[styles.note, { backgroundColor: useTheme().colors[value.level] }]}>
    <Text variant="body2" style={styles.text}>
      {label}
    </Text>
  </View>
);

/**
 * The text is white in each theme, so a level's colour must contrast with white.
 */
const styles = StyleSheet.create({ note: { padding: 8, borderRadius: 8 }, text: { color: "#FFFFFF" } });
