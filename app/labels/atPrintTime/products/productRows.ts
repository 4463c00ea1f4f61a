import { createWordSearch, foldText } from "../../../core/text/search";
import { getTimeToUsingDefaultConfig } from "../../../core/time";
import { t } from "../../../core/translator";

interface ListedProduct {
  readonly id: string;
  readonly name?: string | null;
  /** Unix seconds. */
  readonly updateTimestamp?: number | null;
  readonly productVariables?:
    | readonly {
        readonly key?: string | null;
        readonly value?: string | null;
        readonly updateTimestamp?: number | null;
      }[]
    | null;
}

export interface ProductRow {
  readonly id: string;
  /** Stands for something that isn't a product of the location. */
  readonly isCustom?: boolean;
  /** What the columns show: the product's own fields and its variables, which people may name like one of those. */
  readonly fields: Readonly<Record<string, unknown>>;
}

export interface SortOrder {
  /** The name of a field. */
  readonly orderBy: string;
  readonly orderDirection: "asc" | "desc";
}

const UPDATED = "updateTimestamp";

export function createProductRow({ id, productVariables, ...product }: ListedProduct): ProductRow {
  const variables = productVariables ?? [];
  const fields = {
    ...product,
    lastModified: Math.max(0, ...variables.map(({ updateTimestamp }) => updateTimestamp ?? 0)),
    ...Object.fromEntries(variables.map(({ key, value }) => [key ?? "", value])),
  };
  return { id, fields };
}

/** The title of a column. Variables have the names that people gave them. */
export function labelExtractor(key: string): string {
  if (key === "name") return t("Product");
  return key === UPDATED ? t("Last Modified") : key;
}

export function describeField({ fields }: ProductRow, key: string): string {
  const value = fields[key];
  if (key === UPDATED && typeof value === "number") return getTimeToUsingDefaultConfig(value * 1000);
  return typeof value === "string" || typeof value === "number" ? String(value) : "";
}

/** Finds the rows that have every word of a search, in any field. */
export function createProductSearch(rows: readonly ProductRow[]): (search: string) => readonly ProductRow[] {
  const texts = new Map(rows.map((row) => [row, foldText([row.id, ...Object.values(row.fields)].join(" "))]));
  return (search) => {
    const matches = createWordSearch(search);
    return rows.filter((row) => matches(texts.get(row) ?? ""));
  };
}

type Comparable = string | number;

/** Sorts capitals before small letters, in every language. Products without a value come last. */
export function sortProducts(
  rows: readonly ProductRow[],
  { orderBy, orderDirection }: SortOrder,
): readonly ProductRow[] {
  const compare = (one: unknown, other: unknown): number => {
    if (one === other) return 0;
    if (one === null) return 1;
    if (other === null) return -1;
    return (one as Comparable) < (other as Comparable) ? -1 : 1;
  };
  const direction = orderDirection === "desc" ? -1 : 1;
  return rows.toSorted(
    (one, other) => direction * compare(one.fields[orderBy] ?? null, other.fields[orderBy] ?? null),
  );
}
