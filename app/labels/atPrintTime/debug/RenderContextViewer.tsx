/*
 * Turns the parser's variables into rows, each with a name and its value as JSON. The context is
 * read while the component renders, so an entry that changes it also refreshes the list.
 */
import { FlatList, StyleSheet, View } from "react-native";
import { Divider, Text } from "../../../components";
import { useRenderContext } from "./useRenderContext";

/**
 * Counts characters of the JSON, quotes included: the text Ana takes five of them.
 */
const MOST_SHOWN = 100;

/** Lists the variables of the labels' formulas with their present values. */
export const RenderContextViewer = () => (
  <FlatList
    data={Object.entries(useRenderContext().parser.variables)}
    keyExtractor={([name]) => name}
    ItemSeparatorComponent={Divider}
    renderItem={({ item: [name, value] }) => (
      <View style={styles.row}>
        <Text variant="subtitle2" style={styles.name}>
          {name}
        </Text>
        <Text variant="body2" style={styles.value}>
          {/* `JSON.stringify` gives undefined for functions. */}
          {(JSON.stringify(value) as string | undefined)?.slice(0, MOST_SHOWN)}
        </Text>
      </View>
    )}
  />
);

const styles = StyleSheet.create({
  row: { flexDirection: "row", gap: 16, paddingHorizontal: 16, paddingVertical: 12 },
  name: { flex: 1 },
  value: { flex: 2, textAlign: "right" },
});
