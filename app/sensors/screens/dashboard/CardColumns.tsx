/*
 * Deals the cards out to the columns in turn, so that neighbours in the list stand side by side
 * and each column stacks its own cards regardless of the heights next to it.
 */
import type { ReactElement } from "react";
import { StyleSheet, View } from "react-native";
import { Orientation, useDimensions } from "../../../components";

/** Cards of different heights in columns, without gaps below the low ones. */
export const CardColumns = ({ cards }: { readonly cards: readonly ReactElement[] }) => {
  const { isSmallDevice, orientation } = useDimensions();
  const wide = orientation === Orientation.Portrait ? 2 : 3;
  // With 3 columns the cards at 0, 3 and 6 go to the first, and those at 1, 4 and 7 to the second.
  const count = isSmallDevice ? 1 : wide;
  return (
    <View style={styles.columns}>
      {Array.from({ length: count }, (_, column) => (
        <View key={column} style={styles.column}>
          {cards.filter((_card, at) => at % count === column)}
        </View>
      ))}
    </View>
  );
};

const GAP = 12;

const styles = StyleSheet.create({
  columns: { flexDirection: "row", gap: GAP },
  column: { flex: 1, minWidth: 0, gap: GAP },
});
