/*
 * Draws rows of any object type as a table on top of a virtualized list. The titles travel through
 * the list as a null item in front of the data, so that one render function draws them and the
 * rows with the same cells and widths. Columns decide what a cell holds, while the caller supplies
 * the keys.
 */
import type { ReactNode } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { Text } from "../../components/Text";
import { type AppTheme, useDynamicStyleSheet } from "../../components/theme";

export interface Column<Row> {
  readonly title: string;
  readonly isNumeric?: boolean;
  /** Gives a text or an element. */
  readonly getCell: (row: Row) => ReactNode;
}

interface Props<Row> {
  readonly columns: readonly Column<Row>[];
  readonly rows: readonly Row[];
  /**
   * Must differ for each row and never be "titles", the key of the title row.
   */
  readonly getKey: (row: Row) => string;
  /** Shown above the titles. It scrolls away with the first rows. */
  readonly header?: ReactNode;
}

/** A table with columns of equal width. Its titles stay in sight. */
export const DataTable = <Row extends object>({ columns, rows, getKey, header }: Props<Row>) => {
  const styles = useDynamicStyleSheet(sheet);
  // React Native allows bare text only inside a Text, so texts and numbers are wrapped and
  // elements pass as they are. The title is the key, so two columns of a table can't share one.
  const drawCell = ({ title, isNumeric }: Column<Row>, content: ReactNode, isTitle = false) => (
    <View
      key={title}
      role={isTitle ? "columnheader" : "cell"}
      style={[styles.cell, isNumeric && styles.numeric]}
    >
      {typeof content === "string" || typeof content === "number" ? (
        <Text variant={isTitle ? "subtitle2" : "body2"}>{content}</Text>
      ) : (
        content
      )}
    </View>
  );
  // The list counts its header as child 0. With a header the titles are therefore child 1, and
  // without one child 0.
  return (
    <FlatList<Row | null>
      role="table"
      style={styles.table}
      // The first row stands for the titles.
      data={[null, ...rows]}
      keyExtractor={(row) => (row ? getKey(row) : "titles")}
      ListHeaderComponent={header ? <>{header}</> : undefined}
      stickyHeaderIndices={[header ? 1 : 0]}
      renderItem={({ item: row }) => (
        <View role="row" style={[styles.row, !row && styles.titles]}>
          {columns.map((column) =>
            row ? drawCell(column, column.getCell(row)) : drawCell(column, column.title, true),
          )}
        </View>
      )}
    />
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    table: { flex: 1, backgroundColor: colors.surface },
    row: {
      flexDirection: "row",
      alignItems: "center",
      minHeight: 48,
      paddingHorizontal: 8,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderColor: colors.divider,
    },
    titles: { backgroundColor: colors.gray100 },
    cell: { flex: 1, minWidth: 0, padding: 8 },
    numeric: { alignItems: "flex-end" },
  });
