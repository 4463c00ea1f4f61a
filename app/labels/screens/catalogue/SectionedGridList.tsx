import { type ReactNode, useMemo, useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { Heading } from "../../../components";
import { type Breakpoints, getColumns } from "../../../components/ResponsiveGrid";
import { TILE_MARGIN } from "../../components/gridColumns";
import type { SearchSection } from "./findProducts";

interface Props<Entry> {
  readonly sections: readonly SearchSection<Entry>[];
  readonly renderItem: (entry: Entry) => ReactNode;
  readonly breakpoints: Breakpoints;
  /** The height of a tile. */
  readonly itemHeight: number;
}

const HEADER_HEIGHT = 48;

type Row<Entry> = { readonly id: string; readonly title: string } | { readonly entries: readonly Entry[] };

/** A grid of tiles with titles between its sections. Only tiles near the screen are drawn. */
export const SectionedGridList = <Entry extends { readonly id: string }>({
  sections,
  renderItem,
  breakpoints,
  itemHeight,
}: Props<Entry>) => {
  const [width, setWidth] = useState(0);
  const columns = getColumns(breakpoints, width);
  const { rows, places } = useMemo(() => {
    const made = sections.flatMap(({ id, title, data }): readonly Row<Entry>[] => [
      { id, title },
      ...Array.from({ length: Math.ceil(data.length / columns) }, (_, row) => ({
        entries: data.slice(row * columns, (row + 1) * columns),
      })),
    ]);
    const heights = made.map((row) => ("title" in row ? HEADER_HEIGHT : itemHeight + 2 * TILE_MARGIN));
    let end = 0;
    return { rows: made, places: heights.map((length) => ({ length, offset: (end += length) - length })) };
  }, [sections, columns, itemHeight]);
  return (
    <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)} style={styles.area}>
      {width > 0 && (
        <FlatList
          data={rows}
          keyExtractor={(row) => ("title" in row ? row.id : row.entries.map(({ id }) => id).join())}
          getItemLayout={(_, index) => ({ length: 0, offset: 0, ...places[index], index })}
          keyboardDismissMode="on-drag"
          keyboardShouldPersistTaps="handled"
          renderItem={({ item: row }) =>
            "title" in row ? (
              <Heading variant="subtitle1" numberOfLines={1} style={styles.title}>
                {row.title}
              </Heading>
            ) : (
              <View style={styles.row}>
                {row.entries.map((entry) => (
                  <View key={entry.id} style={[styles.cell, { maxWidth: `${100 / columns}%` }]}>
                    {renderItem(entry)}
                  </View>
                ))}
              </View>
            )
          }
        />
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  area: { flex: 1, paddingHorizontal: TILE_MARGIN },
  title: { height: HEADER_HEIGHT, paddingTop: 16, paddingHorizontal: TILE_MARGIN },
  row: { flexDirection: "row" },
  cell: { flex: 1, minWidth: 0, padding: TILE_MARGIN },
});
