/*
 * Expands a short, nested description of a label into the flat template that the renderer takes.
 * `buildLabel` numbers columns, rows and items by position and links them through lists of ids.
 * Layout and settings are kept apart, joined by the item's id.
 */
import type { ItemType } from "../document/ItemType";
import type { Column, ItemSettings, LabelFields, Row, Section, TemplateItem } from "../document/template";
import type { DrawableLabel } from "../pipeline/LabelImage";
import type { Variable } from "../values/RenderContext";

/** An item in a row: its kind, its settings in the template, and its layout. */
export type SheetItem = readonly [type: ItemType, settings?: ItemSettings, place?: Partial<TemplateItem>];

/**
 * `order` is left out here and in the other types because `buildLabel` derives it from the
 * nesting.
 */
export interface SheetRow extends Partial<Omit<Row, "order">> {
  readonly items: readonly SheetItem[];
}

interface SheetColumn extends Partial<Omit<Column, "order">> {
  readonly rows: readonly SheetRow[];
}

/**
 * Whatever `buildLabel` does not take out by name ends up in the template's only section, so a new
 * field that is not meant for the section has to be taken out there too.
 */
export interface SheetLabel extends Partial<Omit<Section, "order">> {
  readonly name?: string;
  /** Inches. */
  readonly width?: number;
  readonly height?: number;
  readonly dpi?: number;
  /** Side by side. */
  readonly columns: readonly SheetColumn[];
  readonly fields?: LabelFields;
  readonly variables?: readonly Variable[];
  /** The codes that a scanner has to find on the label. */
  readonly codes?: readonly string[];
}

/** Ids tell where something stands: item "0.1.2" is the third of the second row in the first column. */
export function buildLabel({
  name = "Roasted tomato soup",
  width = 2,
  height = 1,
  columns,
  fields,
  dpi: _dpi,
  variables: _variables,
  codes: _codes,
  ...section
}: SheetLabel): DrawableLabel {
  // Columns share the width evenly, 50 each for two, unless one brings its own `size`. `order`
  // comes last, so that it matches the ids of the rows below.
  const columnEntries = columns.map(({ rows, ...column }, at): [string, Column] => [
    `${at}`,
    { size: 100 / columns.length, ...column, order: rows.map((_, row) => `${at}.${row}`) },
  ]);
  // Each row carries the number of rows in its own column, from which its default size follows:
  // four rows get 25 each.
  const rows = columns.flatMap((column, at) =>
    column.rows.map((row, rowAt) => ({ ...row, id: `${at}.${rowAt}`, count: column.rows.length })),
  );
  const items = rows.flatMap((row) => row.items.map((item, at) => ({ id: `${row.id}.${at}`, item })));
  return {
    name,
    template: {
      id: "sheet",
      width,
      height,
      data: {
        size: { width, height },
        layout: {
          order: ["section"],
          sections: { section: { size: 100, ...section, order: columnEntries.map(([id]) => id) } },
          columns: Object.fromEntries(columnEntries),
          rows: Object.fromEntries(
            rows.map(({ id, count, items: inRow, ...row }) => [
              id,
              { size: 100 / count, ...row, order: inRow.map((_, at) => `${id}.${at}`) },
            ]),
          ),
          items: Object.fromEntries(items.map(({ id, item: [type, , place] }) => [id, { type, ...place }])),
        },
      },
      templateVars: Object.fromEntries(items.map(({ id, item: [, settings = {}] }) => [id, settings])),
    },
    templateVars: { fields: fields ?? {} },
  };
}
