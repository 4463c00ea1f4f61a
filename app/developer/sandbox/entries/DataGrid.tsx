/*
 * Fills a data grid with 1000 made-up products to try editing, validation, search and selects on a
 * long list. The columns say how a field is shown and edited, and their keys must match the fields
 * of the rows. The search text flows down as a prop, while the question whether anything has
 * changed goes through the ref, at the press of the button.
 */
import { useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, Text } from "../../../components";
import { DataGridContainer, type DataGridColumn, type DataGridRef } from "../../../components/DataGrid";
import { SearchInput } from "../../../components/SearchInput";
import { nowInSeconds } from "../../../core/time";
import type { SandboxEntry } from "../types";

const UNITS = ["Piece", "Box", "Kilogram"];
/**
 * Values count from 0 and labels from 1, so value 0 reads "Shelf 1". The length of 14 matches the
 * remainder used for the rows, which gives every row an existing shelf.
 */
const SHELVES = Array.from({ length: 14 }, (_, index) => ({ value: index, label: `Shelf ${index + 1}` }));
const FOODS = ["Chicken", "Rice", "Tomato soup", "Lettuce", "Salmon", "Bread"];

const columns: readonly DataGridColumn[] = [
  { key: "name", label: "Product", editable: true, minWidth: 100 },
  {
    key: "amount",
    label: "Amount",
    type: "integer",
    editable: true,
    placeholder: "None",
    // Amounts below 90 are valid. Above that the level depends on the size: 92 is invalid with
    // "warn", 97 is invalid with "error".
    validator: (value) => ({
      isValid: Number(value) < 90,
      level: Number(value) < 95 ? "warn" : "error",
      message: "More than the store can hold",
    }),
  },
  { key: "weight", label: "Weight", type: "number", transform: (value) => `${String(value)} kg` },
  { key: "unit", label: "Unit", type: "select", options: UNITS, placeholder: "Choose" },
  { key: "shelf", label: "Shelf", type: "select", options: SHELVES },
  { key: "counted", label: "Counted", type: "datetime" },
];

/**
 * Fields follow from the index by remainder, so apart from the times the rows are the same on each
 * load. Row 5 has amount 185 % 100 = 85; row 8 has 296 % 100 = 96, which the validator rejects.
 * The unit takes index % 4 over three units, so rows 3, 7 and so on have none.
 */
const data = Array.from({ length: 1000 }, (_, index) => ({
  id: String(index),
  name: `${FOODS[index % FOODS.length]} ${index}`,
  amount: (index * 37) % 100,
  weight: (index % 9) / 2,
  unit: UNITS[index % 4],
  shelf: index % 14,
  counted: nowInSeconds() - index * 4000,
}));

const Products = () => {
  // While no grid is attached the ref is null, and the optional call then leads to "Unchanged".
  const grid = useRef<DataGridRef>(null);
  const [search, setSearch] = useState("");
  const [state, setState] = useState("1000 products");
  return (
    <View style={styles.page}>
      <View style={styles.bar}>
        <SearchInput value={search} onChangeText={setSearch} />
        <Button onPress={() => setState(grid.current?.checkHasChanges() ? "Changed" : "Unchanged")}>
          Changes?
        </Button>
      </View>
      <Text aria-live="polite">{state}</Text>
      <DataGridContainer ref={grid} data={data} columns={columns} search={search} />
    </View>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1, minHeight: 400, gap: 12, padding: 16 },
  bar: { flexDirection: "row", gap: 8 },
});

const dataGrid: SandboxEntry = { name: "DataGrid", components: { Products } };

export default dataGrid;
