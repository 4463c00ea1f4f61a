import type { ComponentType } from "react";

/** One property for each column's key. The grid never changes the rows that it is given. */
export interface GridRow {
  readonly id: string;
  readonly [key: string]: unknown;
}

/** A text is its own label. */
export type SelectOption = string | { readonly value: unknown; readonly label: string };

export interface CellValidation {
  readonly isValid: boolean;
  readonly level: "error" | "warn" | "info";
  readonly message: string | (() => string);
}

export interface DataGridColumn {
  readonly key: string;
  readonly label: string;
  /** A text if not given. */
  readonly type?: "datetime" | "select" | "number" | "integer" | "text";
  readonly minWidth?: number;
  /** For texts and numbers; a select can always be changed. */
  readonly editable?: boolean;
  readonly placeholder?: string;
  /** From the value to what is shown. */
  readonly transform?: (value: unknown, row: GridRow) => unknown;
  /** Runs each time a row is drawn. */
  readonly validator?: (value: unknown, row: GridRow) => CellValidation | null | undefined;
  /** After each edit, with the row as it is then. */
  readonly onChange?: (value: unknown, row: GridRow) => void;
  readonly cellRenderer?: ComponentType<CellProps>;
  readonly options?: readonly SelectOption[];
  /** From a value to its label, where that is not among the options. */
  readonly displayLookup?: Readonly<Record<string, string>>;
}

/** What draws a cell gets its column's own properties too. */
export interface CellProps extends Omit<DataGridColumn, "key" | "onChange"> {
  readonly columnKey: string;
  readonly value: unknown;
  readonly row: GridRow;
  readonly selected: boolean;
  /** Selects the cell. */
  readonly onPress: () => void;
  readonly onChange: (value: unknown) => void;
  /** Moves the selection on. */
  readonly onSubmitEditing: () => void;
  readonly onBlur: () => void;
}
