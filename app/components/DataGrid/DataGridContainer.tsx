import { type Ref, useEffect, useEffectEvent, useImperativeHandle, useMemo, useState } from "react";
import { FlatList, ScrollView, StyleSheet, View } from "react-native";
import { ColumnsFrame } from "../../platform/columns";
import { type AppTheme, useDynamicStyleSheet } from "../theme";
import { useStable } from "../useStable";
import { CELL_HEIGHT } from "./cellSheet";
import { DataGridHeaderCell } from "./DataGridHeaderCell";
import { DataGridRow } from "./DataGridRow";
import { GridContext } from "./GridContext";
import { createGridStore } from "./gridStore";
import { type Sort, getNextSort, orderRows } from "./order";
import type { DataGridColumn, GridRow } from "./types";

export interface DataGridRef {
  /** All rows in the order in which they were given, with what people changed in the columns on show. */
  getData(): readonly GridRow[];
  checkHasChanges(): boolean;
  /** Drops the edits that a row from `getData` came with, once they have served. What was changed since then stays. */
  dropEdits(row: GridRow): void;
  /** Drops edits in these columns whose row was given with another value since. Gives the rows that had some. */
  dropOutdated(rowIds: readonly string[], keys: readonly string[]): readonly GridRow[];
}

interface Props {
  readonly ref?: Ref<DataGridRef>;
  readonly data: readonly GridRow[];
  readonly columns: readonly DataGridColumn[];
  /** Only rows that contain all these words are shown, in whichever columns. */
  readonly search?: string;
  readonly defaultSort?: Sort;
  /** Called when there may be other edits than before, also when they go with the table. */
  readonly onChange?: () => void;
}

const START_WIDTH = 160;

/** A table in which people read, sort and change values. Edits stay in it until the caller takes them. */
export const DataGridContainer = ({ ref, data, columns, search = "", defaultSort, onChange }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const [store] = useState(createGridStore);
  const [sort, setSort] = useState<Sort | null>(defaultSort ?? null);
  // Sorts by what people see, so with their edits. A new edit leaves its row where it is.
  const rows = useMemo(() => {
    const given = new Map(data.map((row) => [row.id, row]));
    return orderRows(store.withDrafts(data, columns), columns, search, sort).map(
      (row) => given.get(row.id) ?? row,
    );
  }, [store, data, columns, search, sort]);
  useImperativeHandle(ref, () => ({
    getData: () => store.withDrafts(data, columns),
    checkHasChanges: () => store.hasChanges(data),
    dropEdits: store.dropEdits,
    dropOutdated: (rowIds, keys) =>
      store.dropOutdated(
        data.filter(({ id }) => rowIds.includes(id)),
        keys,
      ),
  }));

  const tell = useEffectEvent(() => onChange?.());
  useEffect(() => {
    // The table may have been out of sight with its edits.
    tell();
    const stop = store.subscribe(() => tell());
    return () => {
      stop();
      tell();
    };
  }, [store]);

  const selectNext = useStable(() => store.selectNext(columns, rows));
  const changeSort = (key: string) => {
    store.select(null);
    setSort(getNextSort(sort, key));
  };
  const widths = Object.fromEntries(
    columns.map(({ key, minWidth = 0 }) => [key, Math.max(START_WIDTH, minWidth)]),
  );
  return (
    <GridContext value={store}>
      <ColumnsFrame widths={widths} style={styles.frame}>
        <ScrollView
          horizontal
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={styles.table}
          style={styles.frame}
        >
          <View role="table" style={styles.frame}>
            <View role="row" style={styles.header}>
              {columns.map((column) => (
                <DataGridHeaderCell key={column.key} column={column} sort={sort} onPress={changeSort} />
              ))}
            </View>
            <FlatList
              // A new key scrolls to the first row when the order or the search has changed.
              key={JSON.stringify([search, sort])}
              data={rows}
              keyExtractor={({ id }) => id}
              keyboardShouldPersistTaps="handled"
              initialNumToRender={16}
              windowSize={7}
              getItemLayout={(_, index) => ({
                length: ROW_HEIGHT,
                offset: index * ROW_HEIGHT,
                index,
              })}
              renderItem={({ item }) => <DataGridRow row={item} columns={columns} selectNext={selectNext} />}
              style={styles.frame}
            />
          </View>
        </ScrollView>
      </ColumnsFrame>
    </GridContext>
  );
};

const ROW_HEIGHT = CELL_HEIGHT + StyleSheet.hairlineWidth;

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    frame: { flex: 1 },
    table: { minWidth: "100%" },
    header: {
      flexDirection: "row",
      borderBottomWidth: 1,
      borderColor: colors.divider,
      backgroundColor: colors.surface,
    },
  });
