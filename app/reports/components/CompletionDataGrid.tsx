/*
 * Draws the headings and the lines of a report table from the same column definitions. Both parts
 * take their styles and widths from one hook, so that the numbers stand under their headings.
 * Neither holds any state: the sorting comes in through props, and a press on a heading or a line
 * is handed to the caller.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, Text } from "../../components";
import {
  TEXT_SCALE,
  type AppTheme,
  FOCUS_RING_INSIDE,
  layoutMetrics,
  useDimensions,
  useDynamicStyleSheet,
} from "../../components/theme";
import type { ColumnDef, ReportRow } from "../statistics";

interface HeaderProps {
  readonly columnDefs: readonly ColumnDef[];
  /**
   * Null if no column is sorted; then no heading has an arrow.
   */
  readonly sortBy: string | null;
  readonly sortOrder: "asc" | "desc";
  /**
   * Gets only the key of the pressed column. Reversing the order is up to the caller.
   */
  readonly setSortBy: (key: string) => void;
}

/** Pressing a heading sorts by its column; pressing it again reverses the order. */
export const DataGridHeader = ({ columnDefs, sortBy, sortOrder, setSortBy }: HeaderProps) => {
  const { styles, widthOf } = useGridStyles();
  return (
    <View style={styles.line}>
      {columnDefs.map(({ key, text, width }, at) => (
        <Pressable
          key={key}
          role="button"
          aria-label={text}
          aria-pressed={key === sortBy}
          onPress={() => setSortBy(key)}
          style={({ pressed }) => [
            styles.cell,
            widthOf(width),
            at === 0 && styles.first,
            styles.head,
            pressed && styles.pressed,
          ]}
        >
          <Text variant="caption" style={[styles.label, key === sortBy && styles.sorted]}>
            {text}
          </Text>
          {key === sortBy && (
            <Icon
              name={sortOrder === "asc" ? "arrow-up" : "arrow-down"}
              size={18}
              color={styles.sorted.color}
            />
          )}
        </Pressable>
      ))}
    </View>
  );
};

interface LineProps {
  readonly row: ReportRow;
  readonly columnDefs: readonly ColumnDef[];
  readonly onPress: (row: ReportRow) => void;
}

export const DataGridLine = ({ row, columnDefs, onPress }: LineProps) => {
  const { styles, widthOf } = useGridStyles();
  // The text of a cell is worked out once, for the screen and the screen reader alike, so the two
  // can't differ.
  const cells = columnDefs.map(({ getValue, formatter = String, ...column }) => ({
    ...column,
    shown: formatter(getValue(row)),
  }));
  // A line with the title "Opening" and "80%" under "Complete" is read as "Opening, Complete:
  // 80%".
  return (
    <Pressable
      role="button"
      // With the headings, since a screen reader reads the line without them.
      aria-label={cells.map(({ text, shown }, at) => (at === 0 ? shown : `${text}: ${shown}`)).join(", ")}
      onPress={() => onPress(row)}
      style={({ pressed }) => [styles.line, styles.touching, pressed && styles.pressed]}
    >
      {cells.map(({ key, shown, width }, at) => (
        <Text key={key} variant="body2" style={[styles.cell, widthOf(width), at === 0 && styles.first]}>
          {shown}
        </Text>
      ))}
    </Pressable>
  );
};

/** On phones the title takes a whole line, so that the headings of the numbers fit into one. */
const useGridStyles = () => {
  const { isMobile } = useDimensions();
  const styles = useDynamicStyleSheet(sheet, { isMobile });
  // Gives false on phones and for columns without a width. A list of styles skips false, so the
  // cell keeps the width from the sheet. The style of the first column comes later in those lists,
  // so off phones its 24% wins over a width of its own.
  return { styles, widthOf: (width: ColumnDef["width"]) => !isMobile && width !== undefined && { width } };
};

/**
 * On phones the first cell fills a row and the others wrap into the next: five of them start at
 * 15% each, 75% together, and grow evenly into the rest. Elsewhere only the first cell grows:
 * beside four columns of 15% it starts at 24% and also takes the 16% that are left.
 */
const sheet = ({ colors }: AppTheme, { isMobile }: { readonly isMobile: boolean }) =>
  StyleSheet.create({
    line: {
      minHeight: layoutMetrics.touchTarget,
      flexDirection: "row",
      alignItems: "center",
      flexWrap: isMobile ? "wrap" : "nowrap",
      paddingHorizontal: 16,
      paddingVertical: 8,
      borderBottomWidth: 2,
      borderBottomColor: colors.divider,
    },
    touching: FOCUS_RING_INSIDE,
    cell: isMobile
      ? { flexGrow: 1, flexShrink: 1, flexBasis: "15%", minWidth: 0 }
      : { width: "15%", flexShrink: 1, paddingRight: 8 },
    first: isMobile
      ? { flexBasis: "100%", fontWeight: "600" }
      : { width: "24%", flexGrow: 1, paddingRight: 25 },
    head: { minHeight: layoutMetrics.touchTarget, flexDirection: "row", alignItems: "center" },
    pressed: { opacity: 0.7 },
    label: { flexShrink: 1, fontSize: 12 * TEXT_SCALE, letterSpacing: 0 },
    sorted: { color: colors.primary },
  });
