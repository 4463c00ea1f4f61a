/*
 * Draws the header and the rows of the product table. Both get their columns from the caller and
 * share one style sheet, which is what keeps titles and cells aligned. Neither keeps state: the
 * header reports the wanted sort order, a row reports a press, and the caller passes the result
 * back in.
 */
import { Pressable, StyleSheet, View } from "react-native";
import {
  type AppTheme,
  FOCUS_RING_INSIDE,
  Icon,
  layoutMetrics,
  Text,
  useDynamicStyleSheet,
} from "../../../components";
import { useMinute } from "../../../components/useMinute";
import { t } from "../../../core/translator";
import { describeField, type ProductRow, type SortOrder } from "./productRows";

interface HeaderProps {
  readonly columns: readonly { readonly key: string; readonly label: string }[];
  readonly sort: SortOrder;
  readonly onSort: (sort: SortOrder) => void;
}

/** A press on a column sorts by it, and a second press reverses that. */
export const ProductTableHeader = ({ columns, sort, onSort }: HeaderProps) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={[styles.row, styles.header]}>
      {columns.map(({ key, label }) => {
        // Sorted by name ascending, a press on name asks for descending and the next one for
        // ascending again. A press on a different column starts at ascending, whatever the present
        // direction is.
        const isSorted = sort.orderBy === key;
        const isAscending = sort.orderDirection === "asc";
        return (
          <Pressable
            key={key}
            role="button"
            aria-label={t("Sort by %{column}", { column: label })}
            aria-pressed={isSorted}
            onPress={() => onSort({ orderBy: key, orderDirection: isSorted && isAscending ? "desc" : "asc" })}
            style={[styles.cell, styles.headerCell, key === "name" && styles.wide]}
          >
            <Text variant="subtitle2" numberOfLines={1} style={styles.text}>
              {label}
            </Text>
            {isSorted && <Icon name={isAscending ? "arrow-up" : "arrow-down"} size={layoutMetrics.icon.sm} />}
          </Pressable>
        );
      })}
    </View>
  );
};

interface RowProps {
  readonly product: ProductRow;
  /**
   * Must have the same keys in the same order as the header's columns, or values stand under the
   * wrong titles.
   */
  readonly columns: readonly string[];
  readonly active: boolean;
  readonly onPress: () => void;
}

/**
 * A field that the product lacks is described as an empty text and still gets its cell, so the
 * later cells don't move to the left.
 */
export const ProductTableRow = ({ product, columns, active, onPress }: RowProps) => {
  const styles = useDynamicStyleSheet(sheet);
  // A product says how long ago it was changed.
  useMinute();
  // The chosen row and a row under the finger look alike, but only the chosen one is announced as
  // current. For the others the attribute is undefined and so left out.
  return (
    <Pressable
      role="button"
      aria-label={describeField(product, "name")}
      aria-current={active || undefined}
      onPress={onPress}
      style={({ pressed }) => [styles.row, (active || pressed) && styles.active]}
    >
      {columns.map((key) => (
        <View key={key} style={[styles.cell, key === "name" && styles.wide]}>
          {key === "name" && product.isCustom && <Icon name="pencil" size={16} />}
          <Text numberOfLines={2} style={styles.text}>
            {describeField(product, key)}
          </Text>
        </View>
      ))}
    </Pressable>
  );
};

/**
 * The wide style follows the cell style where both are used, so its flex of 2 wins. With three
 * columns the name gets 2 of 4 parts, half the width, in the header as in the rows.
 */
const sheet = ({ dark, colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      minHeight: layoutMetrics.tableRowHeight,
      flexDirection: "row",
      borderBottomWidth: 1,
      borderBottomColor: colors.divider,
      ...FOCUS_RING_INSIDE,
    },
    header: { borderTopWidth: 1, borderTopColor: colors.divider, backgroundColor: colors.surface },
    headerCell: FOCUS_RING_INSIDE,
    active: { backgroundColor: dark ? colors.blueA3 : colors.blue50 },
    cell: {
      flex: 1,
      flexDirection: "row",
      alignItems: "center",
      gap: 4,
      paddingHorizontal: 12,
      paddingVertical: 4,
      borderRightWidth: 1,
      borderRightColor: colors.divider,
    },
    wide: { flex: 2 },
    text: { flexShrink: 1 },
  });
