export type Indent = "singleIndent" | "doubleIndent";

/** How a tabular panel words and arranges its facts. */
export interface TabularVariant {
  /** Names in full, and what a daily value is. */
  readonly hasFullWording: boolean;
  /** Vitamins without amounts, and heavier rules. */
  readonly isCondensed: boolean;
  readonly deepIndent: Indent;
}

/** By the formats that are drawn as HTML. */
export const TABULAR_VARIANTS = {
  Tabular: { hasFullWording: true, isCondensed: false, deepIndent: "doubleIndent" },
  TabularSmall: { hasFullWording: false, isCondensed: false, deepIndent: "doubleIndent" },
  TabularCondensed: { hasFullWording: false, isCondensed: true, deepIndent: "doubleIndent" },
  TabularMicroCondensed: { hasFullWording: false, isCondensed: true, deepIndent: "singleIndent" },
} as const satisfies Readonly<Record<string, TabularVariant>>;

export const getTabularVariant = (format: string): TabularVariant | undefined =>
  Object.hasOwn(TABULAR_VARIANTS, format)
    ? TABULAR_VARIANTS[format as keyof typeof TABULAR_VARIANTS]
    : undefined;
