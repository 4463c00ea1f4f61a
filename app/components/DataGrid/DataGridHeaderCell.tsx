import { useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { t } from "../../core/translator";
import { ColumnCell, ColumnHandle } from "../../platform/columns";
import { Icon } from "../icon/Icon";
import { Text } from "../Text";
import { type AppTheme, useDynamicStyleSheet } from "../theme";
import { motion } from "../theme/motion";
import { CELL_HEIGHT } from "./cellSheet";
import type { Sort } from "./order";
import type { DataGridColumn } from "./types";

const MIN_COLUMN_WIDTH = 50;
const MAX_COLUMN_WIDTH = 600;

interface Props {
  readonly column: DataGridColumn;
  readonly sort: Sort | null;
  readonly onPress: (key: string) => void;
}

const ARIA_SORT = { asc: "ascending", desc: "descending" } as const;

/** A press sorts by the column, its edge changes its width. */
export const DataGridHeaderCell = ({ column, sort, onPress }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const [isDragging, setIsDragging] = useState(false);
  const direction = sort?.column === column.key ? sort.direction : null;
  return (
    <ColumnCell
      column={column.key}
      role="columnheader"
      {...({ "aria-sort": direction ? ARIA_SORT[direction] : "none" } as object)}
      style={styles.cell}
    >
      <Pressable role="button" onPress={() => onPress(column.key)} style={styles.label}>
        <Text variant="subtitle2" numberOfLines={1} style={styles.text}>
          {column.label}
        </Text>
        {direction && <Icon name={direction === "asc" ? "arrow-up" : "arrow-down"} size={16} />}
      </Pressable>
      <ColumnHandle
        column={column.key}
        minWidth={column.minWidth ?? MIN_COLUMN_WIDTH}
        maxWidth={MAX_COLUMN_WIDTH}
        accessibilityLabel={t("Width of %{column}", { column: column.label })}
        onDragChange={setIsDragging}
        style={styles.handle}
      >
        <View style={[styles.bar, isDragging && styles.dragged]} />
      </ColumnHandle>
    </ColumnCell>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    cell: {
      height: CELL_HEIGHT,
      borderRightWidth: StyleSheet.hairlineWidth,
      borderColor: colors.divider,
    },
    label: { flex: 1, flexDirection: "row", alignItems: "center", gap: 4, paddingLeft: 8, paddingRight: 24 },
    text: { flexShrink: 1, fontWeight: "700" },
    handle: {
      position: "absolute",
      top: 0,
      right: 0,
      width: 24,
      height: "100%",
      alignItems: "flex-end",
      justifyContent: "center",
      paddingRight: 4,
    },
    bar: {
      width: 3,
      height: "70%",
      borderRadius: 2,
      backgroundColor: colors.gray300,
      ...motion({ transitionProperty: "background-color", transitionDuration: "150ms" }),
    },
    dragged: { backgroundColor: colors.blue400 },
  });
