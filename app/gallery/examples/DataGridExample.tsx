/*
 * Feeds a data grid with 1000 generated products and a column set that mixes editable, validated,
 * transformed and select cells. The search text lives here and is passed down, whereas edits are
 * asked for through the grid's ref when the button is pressed. Rows and columns are built once at
 * module level, so typing in the search field hands the grid the same arrays again.
 */
import { useRef, useState } from "react";
import { View } from "react-native";
import { Button, Text } from "../../components";
import { DataGridContainer, type DataGridColumn, type DataGridRef } from "../../components/DataGrid";
import { SearchInput } from "../../components/SearchInput";
import { nowInSeconds } from "../../core/time";
import { Section } from "../Section";

const UNITS = ["Piece", "Box", "Kilogram"];
/**
 * Values count from 0 and labels from 1, so value 0 reads "Shelf 1". The `shelf` of a row is such
 * a value, not a label.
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
    // Up to 89 is valid, 90 to 94 is invalid with level "warn", and from 95 on it is "error". A
    // valid amount also carries "warn", so `level` means something only together with `isValid`.
    // Text that is not a number becomes NaN, fails both comparisons and ends as an error.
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
 * Row 7 becomes "Rice 7" with amount 59 (259 % 100), weight 3.5 and shelf value 7, which is "Shelf
 * 8". Its unit is undefined: the index runs modulo 4 over three units, so each fourth row has
 * none. Amounts go through 0 to 99 in every hundred rows, so ten of each hundred fail the
 * validator.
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

export const DataGridExample = () => {
  const grid = useRef<DataGridRef>(null);
  const [search, setSearch] = useState("");
  // A snapshot taken at the press; later edits do not update it. Without a mounted grid the
  // optional call gives undefined, which reads as "Unchanged".
  const [state, setState] = useState("Not asked");
  return (
    <Section title="1000 products">
      <View style={{ flexDirection: "row", gap: 8 }}>
        <SearchInput value={search} onChangeText={setSearch} />
        <Button onPress={() => setState(grid.current?.checkHasChanges() ? "Changed" : "Unchanged")}>
          Changes?
        </Button>
      </View>
      <Text aria-live="polite">{state}</Text>
      <View style={{ height: 520 }}>
        <DataGridContainer ref={grid} data={data} columns={columns} search={search} />
      </View>
    </Section>
  );
};
