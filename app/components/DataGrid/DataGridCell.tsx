import { memo, useCallback } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { t } from "../../core/translator";
import { ColumnCell } from "../../platform/columns";
import SnackbarManager from "../snackbar/SnackbarManager";
import { type AppTheme, useAppTheme, useDynamicStyleSheet } from "../theme";
import { DateTimeCell } from "./DateTimeCell";
import { DefaultCell } from "./DefaultCell";
import { useGridStore } from "./GridContext";
import { SelectCellRenderer } from "./SelectCellRenderer";
import type { CellValidation, DataGridColumn, GridRow } from "./types";

interface Props {
  readonly column: DataGridColumn;
  readonly row: GridRow;
  /** The cell's value without an edit. */
  readonly given: unknown;
  /** The text of the row's first cell. Screen readers read it with each cell, since they read one cell at a time. */
  readonly rowName?: string;
  readonly selected: boolean;
  readonly selectNext: () => void;
}

const RENDERERS = { datetime: DateTimeCell, select: SelectCellRenderer } as const;

const Cell = ({ column, row, given, rowName, selected, selectNext }: Props) => {
  const { key, onChange, cellRenderer, ...rest } = column;
  const styles = useDynamicStyleSheet(sheet);
  const store = useGridStore();
  const value = row[key];
  const validation = selected ? null : column.validator?.(value, row);
  const { type } = column;
  const Renderer = cellRenderer ?? (type === "datetime" || type === "select" ? RENDERERS[type] : DefaultCell);

  const press = useCallback(() => store.select([row.id, key]), [store, row.id, key]);
  const blur = useCallback(() => store.deselect(row.id, key), [store, row.id, key]);
  return (
    <ColumnCell column={key} role="cell" style={styles.cell}>
      <Renderer
        {...rest}
        label={rowName ? `${rowName}, ${column.label}` : column.label}
        columnKey={key}
        value={value}
        row={row}
        selected={selected}
        onPress={press}
        onChange={(next) => {
          store.setValue(row.id, key, next, given);
          onChange?.(next, { ...row, [key]: next });
        }}
        onSubmitEditing={selectNext}
        onBlur={blur}
      />
      {selected && <View style={styles.selection} />}
      {validation && !validation.isValid && <Mark {...validation} />}
    </ColumnCell>
  );
};

export const DataGridCell = memo(Cell);

const LEVELS = { error: "red500", warn: "yellow500", info: "blue500" } as const;

const getLevelName = (level: CellValidation["level"]): string => {
  if (level === "error") return t("Show the error");
  return level === "warn" ? t("Show the warning") : t("Show the hint");
};

/** A coloured frame, with a corner that tells what is wrong. */
const Mark = ({ level, message }: CellValidation) => {
  const { colors } = useAppTheme();
  const color = level in LEVELS ? colors[LEVELS[level]] : "transparent";
  return (
    <>
      <View style={[layout.frame, { borderColor: color }]} />
      <Pressable
        role="button"
        aria-label={getLevelName(level)}
        onPress={() => {
          const text = typeof message === "function" ? message() : message;
          if (text) SnackbarManager.show(text);
        }}
        style={layout.corner}
      >
        <View style={[layout.triangle, { borderTopColor: color }]} />
      </Pressable>
    </>
  );
};

const layout = StyleSheet.create({
  frame: { position: "absolute", inset: 0, borderWidth: 2, borderRadius: 2, pointerEvents: "none" },
  // Larger for a finger than the triangle that is seen of it.
  corner: { position: "absolute", top: 0, right: 0, width: 44, height: 44, alignItems: "flex-end" },
  triangle: { borderTopWidth: 10, borderLeftWidth: 10, borderLeftColor: "transparent" },
});

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    cell: {
      borderRightWidth: StyleSheet.hairlineWidth,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderColor: colors.divider,
    },
    selection: {
      position: "absolute",
      inset: 0,
      borderWidth: 2.5,
      borderRadius: 2,
      borderColor: colors.primary,
      pointerEvents: "none",
    },
  });
