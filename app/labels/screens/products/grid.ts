import type { DataGridColumn, GridRow } from "../../../components/DataGrid";
import { t } from "../../../core/translator";
import { OPTION_SET_PREFIX, type PrintRow, VARIABLE_PREFIX } from "./printProducts";
import type { ProductTemplate } from "./templates";

interface Product {
  readonly id: string;
  readonly name?: string | null;
  readonly productVariables?:
    | readonly { readonly key?: string | null; readonly value?: string | null }[]
    | null;
}

export const createRows = (
  products: readonly Product[],
  labelTemplate: string | undefined,
): readonly GridRow[] =>
  products.map(({ id, name, productVariables }) => ({
    id,
    name: name ?? "",
    labelTemplate,
    ...Object.fromEntries((productVariables ?? []).map(({ key, value }) => [VARIABLE_PREFIX + key, value])),
  }));

/**
 * The rows to print. If there is only one template to choose, it counts for all rows, as people no longer see what a
 * row had before.
 */
export const getPrintRows = (
  rows: readonly GridRow[],
  selected: readonly Pick<ProductTemplate, "id">[],
): readonly PrintRow[] => {
  const only = selected.length === 1 && { labelTemplate: selected[0]?.id };
  return rows
    .filter(({ quantity }) => Number(quantity) > 0)
    .map((row) => ({ ...row, ...only }) as unknown as PrintRow);
};

interface OptionSet {
  readonly id: string;
  readonly name?: string | null;
  readonly options?:
    | readonly { readonly id: string; readonly name?: string | null; readonly isActive?: boolean | null }[]
    | null;
}

interface Shown {
  /** The names of the products' variables. */
  readonly keys: readonly string[];
  readonly selected: readonly ProductTemplate[];
  readonly templates: readonly ProductTemplate[];
  readonly optionSets: readonly OptionSet[];
}

/** The columns of the table. People can choose what to print, and change the products' variables for this print. */
export function createColumns({ keys, selected, templates, optionSets }: Shown): readonly DataGridColumn[] {
  const toOption = ({ id, name }: { readonly id: string; readonly name?: string | null }) => ({
    value: id,
    label: name ?? "",
  });
  const activeOptionSetIds = [...new Set(selected.flatMap(({ optionSetIds }) => optionSetIds))];
  const choices = activeOptionSetIds.flatMap((id) => optionSets.find((set) => set.id === id) ?? []);
  return [
    { key: "name", label: t("Product"), minWidth: 200 },
    { key: "quantity", label: t("Quantity"), type: "integer", editable: true, placeholder: "0" },
    ...(selected.length > 1
      ? [
          {
            key: "labelTemplate",
            label: t("Label"),
            type: "select" as const,
            minWidth: 240,
            options: selected.map(toOption),
            // Names also templates that a row had before they were deselected.
            displayLookup: Object.fromEntries(templates.map(({ id, name }) => [id, name])),
          },
        ]
      : []),
    ...choices.map(({ id, name, options }) => ({
      key: OPTION_SET_PREFIX + id,
      label: name ?? "",
      type: "select" as const,
      placeholder: t("None"),
      options: [
        { value: "", label: t("None") },
        ...(options ?? []).filter(({ isActive }) => isActive !== false).map(toOption),
      ],
    })),
    ...keys.map((key) => ({ key: VARIABLE_PREFIX + key, label: key, editable: true })),
  ];
}
