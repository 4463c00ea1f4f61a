/*
 * Shows the search field and, below it, the entries that match what is typed. The query lives here
 * and is applied on each render, while each item keeps for itself whether it is open. A press on a
 * component is passed up through onPress.
 */
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { SearchInput } from "../../../components/SearchInput";
import { useTheme } from "../core/theme";
import type { ActiveComponent, SandboxEntry } from "../types";
import { findEntries } from "./findEntries";
import { MenuItem } from "./MenuItem";

interface Props {
  /**
   * The names of entries have to differ, since they become the keys of the items.
   */
  readonly components: readonly SandboxEntry[];
  readonly onPress: (component: ActiveComponent) => void;
}

export const Menu = ({ components, onPress }: Props) => {
  const { colors } = useTheme();
  // Starts empty, which lets every entry through.
  const [query, setQuery] = useState("");
  return (
    <View
      role="navigation"
      aria-label="Components"
      style={[styles.menu, { backgroundColor: colors.background }]}
    >
      <View style={[styles.search, { borderColor: colors.divider }]}>
        <SearchInput placeholder="Search..." value={query} onChangeText={setQuery} />
      </View>
      <ScrollView>
        {findEntries(components, query).map(({ title, subItems }) => (
          <MenuItem key={title} title={title} subItems={subItems} onPress={onPress} />
        ))}
      </ScrollView>
    </View>
  );
};

const styles = StyleSheet.create({
  menu: { flex: 1, minHeight: 0 },
  search: { flexDirection: "row", padding: 8, borderBottomWidth: 1 },
});
