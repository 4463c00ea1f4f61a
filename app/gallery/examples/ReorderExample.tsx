/*
 * Shows a list whose rows can be put in a new order, each with the handle that the list passes to
 * `renderRow`.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Text } from "../../components";
import { ReorderableList } from "../../components/ReorderableList";
import { Section } from "../Section";

const STATIONS = ["Grill", "Fryer", "Salads", "Desserts", "Pass", "Dishes", "Bar", "Delivery"];

export const ReorderExample = () => {
  // The list reports the whole new array and `setStations` stores it as it is. An id is also the
  // visible name, so the ids must be unique.
  const [stations, setStations] = useState<readonly { readonly id: string }[]>(
    STATIONS.map((id) => ({ id })),
  );
  return (
    <Section title="Rows in a new order">
      <View style={styles.list}>
        <ReorderableList
          items={stations}
          getName={({ id }) => id}
          onReorder={setStations}
          renderRow={({ id }, handle) => (
            <View style={styles.row}>
              {handle}
              <Text>{id}</Text>
            </View>
          )}
        />
      </View>
    </Section>
  );
};

/**
 * Eight rows of 56 make 448, more than the 320 of the list, so not all of them fit at once.
 */
const styles = StyleSheet.create({
  list: { height: 320, alignSelf: "stretch" },
  row: { height: 56, flexDirection: "row", alignItems: "center", gap: 8 },
});
