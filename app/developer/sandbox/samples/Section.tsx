import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components";

interface Props {
  readonly title: string;
  /** Side by side, instead of one below the other. */
  readonly row?: boolean;
  readonly children: ReactNode;
}

/** Some states of a control that belong together. */
export const Section = ({ title, row = false, children }: Props) => (
  <View style={styles.section}>
    <Text variant="overline">{title}</Text>
    <View style={row ? styles.row : styles.column}>{children}</View>
  </View>
);

const styles = StyleSheet.create({
  section: { gap: 12 },
  row: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: 12 },
  column: { gap: 12 },
});
