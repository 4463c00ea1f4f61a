export { DataGridContainer, type DataGridRef } from "./DataGridContainer";
export type { CellProps, CellValidation, DataGridColumn, GridRow, SelectOption } from "./types";
