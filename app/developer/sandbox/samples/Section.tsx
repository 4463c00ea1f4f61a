import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components";

interface Props {
  readonly title: string;
  /** Puts the states side by side. */
  readonly row?: boolean;
  readonly children: ReactNode;
}

/** Related states of a control below a title. */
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
