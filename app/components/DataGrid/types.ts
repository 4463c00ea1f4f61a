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
  /** The kind of the column's values. By default they are texts. */
  readonly type?: "datetime" | "select" | "number" | "integer" | "text";
  readonly minWidth?: number;
  /** Whether people can change texts and numbers. A select can always be changed. */
  readonly editable?: boolean;
  readonly placeholder?: string;
  /** Gives what is shown for a value. */
  readonly transform?: (value: unknown, row: GridRow) => unknown;
  /** Runs each time a row is drawn. */
  readonly validator?: (value: unknown, row: GridRow) => CellValidation | null | undefined;
  /** Called after each edit, with the row as it is then. */
  readonly onChange?: (value: unknown, row: GridRow) => void;
  readonly cellRenderer?: ComponentType<CellProps>;
  readonly options?: readonly SelectOption[];
  /** The labels of values that are not among the options. */
  readonly displayLookup?: Readonly<Record<string, string>>;
}

/** The props of a component that draws a cell. They include those of its column. */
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
