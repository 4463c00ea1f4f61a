/*
 * Lays out sections of entries as one vertical list whose rows are either a heading or a line of
 * tiles. The measured width gives the number of columns, from which the rows and their exact
 * places are worked out together. FlatList gets both, so it can find a row without measuring those
 * before it.
 */
import { type ReactNode, useMemo, useState } from "react";
import { FlatList, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Heading } from "../../../components";
import { type Breakpoints, getColumns } from "../../../components/ResponsiveGrid";
import { TILE_MARGIN } from "../../components/gridColumns";

interface Section<Entry> {
  readonly title?: string;
  readonly data: readonly Entry[];
}

interface Props<Entry> {
  readonly sections: readonly Section<Entry>[];
  readonly renderItem: (entry: Entry) => ReactNode;
  readonly breakpoints: Breakpoints;
  /** The height of a tile. */
  readonly itemHeight: number;
  readonly style?: StyleProp<ViewStyle>;
}

const HEADER_HEIGHT = 48;

/**
 * Told apart by whether the key title is present, so a row of entries must not carry one.
 */
type Row<Entry> = { readonly title: string } | { readonly entries: readonly Entry[] };

/** A grid of tiles with titles between its sections. Only tiles near the screen are drawn, and anew where they have moved. */
export const SectionedGridList = <Entry extends { readonly id: string }>({
  sections,
  renderItem,
  breakpoints,
  itemHeight,
  style,
}: Props<Entry>) => {
  // Zero means not measured yet. The list waits for onLayout, so no tiles are drawn for a width
  // that isn't known.
  const [width, setWidth] = useState(0);
  const columns = getColumns(breakpoints, width);
  // The cell pads its tile by TILE_MARGIN above and below.
  const rowHeight = itemHeight + 2 * TILE_MARGIN;
  const { rows, places } = useMemo(() => {
    // With 3 columns, 7 entries become rows of 3, 3 and 1. A section without entries leaves just
    // its title, if it has one.
    const made = sections.flatMap(({ title, data }): readonly Row<Entry>[] => [
      ...(title === undefined ? [] : [{ title }]),
      ...Array.from({ length: Math.ceil(data.length / columns) }, (_, row) => ({
        entries: data.slice(row * columns, (row + 1) * columns),
      })),
    ]);
    const heights = made.map((row) => ("title" in row ? HEADER_HEIGHT : rowHeight));
    let end = 0;
    // end has already moved past the row when the length is taken off again, which gives the row's
    // start: heights of 48, 200 and 200 get the offsets 0, 48 and 248. The offsets also serve as
    // keys, so a row whose place changes is mounted anew.
    return { rows: made, places: heights.map((length) => ({ length, offset: (end += length) - length })) };
  }, [sections, columns, rowHeight]);
  // maxWidth keeps a short last row from stretching: with 4 columns a lone tile stays at 25% of
  // the width.
  return (
    <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)} style={[styles.area, style]}>
      {width > 0 && (
        <FlatList
          data={rows}
          keyExtractor={(_, index) => `${places[index]?.offset}`}
          getItemLayout={(_, index) => ({ length: 0, offset: 0, ...places[index], index })}
          keyboardDismissMode="on-drag"
          keyboardShouldPersistTaps="handled"
          renderItem={({ item: row }) =>
            "title" in row ? (
              <Heading variant="subtitle1" numberOfLines={1} style={styles.title}>
                {row.title}
              </Heading>
            ) : (
              // A withdrawn label leaves its place empty, also where that is a whole row.
              <View style={[styles.row, { height: rowHeight }]}>
                {row.entries.map((entry, column) => (
                  <View
                    key={`${column} ${entry.id}`}
                    style={[styles.cell, { maxWidth: `${100 / columns}%` }]}
                  >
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

/**
 * The title's height has to remain HEADER_HEIGHT, with which the offsets are reckoned.
 */
const styles = StyleSheet.create({
  area: { flex: 1 },
  title: { height: HEADER_HEIGHT, paddingTop: 16, paddingHorizontal: TILE_MARGIN },
  row: { flexDirection: "row" },
  cell: { flex: 1, minWidth: 0, padding: TILE_MARGIN },
});
