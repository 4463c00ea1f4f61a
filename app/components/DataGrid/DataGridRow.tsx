import { memo, useMemo, useSyncExternalStore } from "react";
import { StyleSheet, View } from "react-native";
import { type AppTheme, useDynamicStyleSheet } from "../theme";
import { DataGridCell } from "./DataGridCell";
import { useGridStore } from "./GridContext";
import type { DataGridColumn, GridRow } from "./types";
import { getShownText } from "./values";

interface Props {
  readonly row: GridRow;
  readonly columns: readonly DataGridColumn[];
  readonly selectNext: () => void;
}

const Row = ({ row, columns, selectNext }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const store = useGridStore();
  const draft = useSyncExternalStore(store.subscribe, () => store.getDraft(row.id));
  const selected = useSyncExternalStore(store.subscribe, () => store.getSelectedColumn(row.id));
  const current = useMemo(() => (draft ? { ...row, ...draft } : row), [row, draft]);
  const [first] = columns;
  const name = first && getShownText(first, current);
  return (
    <View role="row" style={styles.row}>
      {columns.map((column, index) => (
        <DataGridCell
          key={column.key}
          column={column}
          row={current}
          given={row[column.key]}
          rowName={index > 0 ? name : undefined}
          selected={column.key === selected}
          selectNext={selectNext}
        />
      ))}
      <View style={styles.rest} />
    </View>
  );
};

export const DataGridRow = memo(Row);

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: { flexDirection: "row" },
    rest: { flex: 1, borderBottomWidth: StyleSheet.hairlineWidth, borderColor: colors.divider },
  });
