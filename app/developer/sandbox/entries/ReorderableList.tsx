/*
 * Shows a list of stations whose order is kept in local state. The list receives the items and
 * hands a new order back through setStations, which draws the rows again. A row places the handle
 * it is given beside the name.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components";
import { ReorderableList } from "../../../components/ReorderableList";
import type { SandboxEntry } from "../types";

const STATIONS = ["Grill", "Fryer", "Salads", "Desserts", "Pass", "Dishes", "Bar", "Delivery"];

const ReorderableListSandbox = () => {
  // The mapped names count only on mounting; after that the state holds what onReorder last
  // delivered.
  const [stations, setStations] = useState<readonly { readonly id: string }[]>(
    STATIONS.map((id) => ({ id })),
  );
  return (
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
  );
};

const styles = StyleSheet.create({
  row: { height: 56, flexDirection: "row", alignItems: "center", gap: 8 },
});

const reorderableList: SandboxEntry = {
  name: "Reorderable List",
  components: { ReorderableListSandbox },
};

export default reorderableList;
