export { DataGridContainer, type DataGridRef } from "./DataGridContainer";
export type { DataGridColumn, GridRow } from "./types";
