import { round, type Value } from "../../core/expression";
import { convert, isUnitOfMass } from "../../core/numbers/mass";
import { parseNumber } from "../../core/numbers/numberText";

const PriceType = { Fixed: "fixed", Variable: "variable" } as const;

/** The settings of a template or a label for its price. */
export interface PriceSettings {
  /** The currency, written in front of the amount. */
  readonly currency?: string;
  /** A number or a formula. */
  readonly price?: number | string;
  readonly priceType?: string;
  readonly type?: string;
  /** The item whose weight a price by weight is multiplied with. */
  readonly weightItemId?: string;
  /** The weight that the price is for. */
  readonly unit?: string | { readonly value?: string };
}

interface WeightSettings {
  readonly label?: string;
  readonly input?: string | number;
  readonly unit?: string;
  readonly defaultUnit?: string;
}

/** The fields of a label that its price depends on. */
export interface PricedLabel {
  readonly template: { readonly data?: unknown; readonly templateVars?: unknown };
  readonly templateVars?: unknown;
}

export interface Price {
  /** The amount. An empty text if a price by weight has no weight yet. */
  readonly price: number | "";
  readonly priceCurrency: string;
  /** The names of the variables that it depends on. */
  readonly priceVariables: readonly string[];
}

interface Formulas {
  readonly parseVariables: (value: unknown) => readonly string[];
  readonly transformKey: (label: string) => string;
  readonly tryEvaluate: <T>(value: T) => T | Value | undefined;
}

type Settings = Readonly<Record<string, unknown>>;

const settingsOf = ({ template }: PricedLabel): Settings => (template.templateVars ?? {}) as Settings;

function findPriceItems(labels: readonly PricedLabel[], type: "Price" | "PriceField") {
  return labels.flatMap((label) => {
    const { layout } = (label.template.data ?? {}) as {
      layout?: { items?: Readonly<Record<string, { readonly type?: string }>> };
    };
    const { fields } = (label.templateVars ?? {}) as { fields?: { price?: Settings } };
    const settings = type === "Price" ? settingsOf(label) : fields?.price;
    return Object.entries(layout?.items ?? {})
      .filter(([, item]) => item.type === type)
      .map(([id]) => settings?.[id] as PriceSettings | undefined);
  });
}

/** A label's own price counts before that of a template. */
export const findPriceSettings = (labels: readonly PricedLabel[]): PriceSettings | undefined =>
  findPriceItems(labels, "PriceField")[0] ?? findPriceItems(labels, "Price")[0];

/** 12 for "12 oz". */
const readLeadingNumber = (value: WeightSettings["input"]): number =>
  Number(/^(?:\d+\.?\d*|\.\d+)/.exec(String(value ?? ""))?.[0] ?? 0);

const convertWeight = (value: number, from: string, to: string): number => {
  try {
    return convert(value).from(from).to(to);
  } catch {
    return 0;
  }
};

/** The weight that a price by weight is for. */
const getPricedUnit = ({ unit = "g" }: PriceSettings, tryEvaluate: Formulas["tryEvaluate"]): string =>
  String((typeof unit === "object" ? tryEvaluate(unit?.value) : unit) || "g").toLowerCase();

const isByWeight = ({ priceType, type }: PriceSettings): boolean =>
  (priceType ?? type) === PriceType.Variable;

export interface UnitPrice {
  readonly currency: string;
  readonly price: number;
  /** A unit of mass. */
  readonly unit: string;
}

/** The price for one unit of a weight. Undefined for a weight on which the price doesn't depend. */
export function findUnitPrice(
  labels: readonly PricedLabel[],
  weightItemId: string | undefined,
  tryEvaluate: Formulas["tryEvaluate"],
): UnitPrice | undefined {
  const item = findPriceSettings(labels);
  if (!item || !isByWeight(item) || item.weightItemId !== weightItemId) return undefined;
  const price = parseNumber(tryEvaluate(item.price ?? 0));
  const unit = getPricedUnit(item, tryEvaluate);
  return Number.isFinite(price) && isUnitOfMass(unit)
    ? { currency: item.currency ?? "", price, unit }
    : undefined;
}

/** The price of a print, from the first price that its labels have. */
export function initializePrice({
  labels,
  parseVariables,
  transformKey,
  tryEvaluate,
}: Formulas & { readonly labels: readonly PricedLabel[] }): Price {
  const item = findPriceSettings(labels) ?? {};
  const variables = new Set(parseVariables(item.price));
  const price = parseNumber(tryEvaluate(item.price ?? 0));
  const result = (total: Price["price"]): Price => ({
    price: total,
    priceCurrency: item.currency ?? "",
    priceVariables: [...variables],
  });
  if (!isByWeight(item)) return result(price);

  const weightId = item.weightItemId ?? "";
  const weight = labels.map((label) => settingsOf(label)[weightId] as WeightSettings).find(Boolean);
  if (!weight) return result("");
  variables.add(transformKey(weight.label ?? ""));

  for (const name of typeof item.unit === "object" ? parseVariables(item.unit?.value) : [])
    variables.add(name);
  const unit = getPricedUnit(item, tryEvaluate);
  if (unit === "ea") return result(price);
  const weightUnit = (weight.unit || weight.defaultUnit || "g").toLowerCase();
  return result(price * convertWeight(readLeadingNumber(weight.input), weightUnit, unit));
}

/** The price in hundredths, rounded as people pay it. Undefined without a price. */
const toHundredths = (price: Price | undefined): number | undefined => {
  const amount = price?.price;
  return typeof amount === "number" && Number.isFinite(amount) ? round(amount * 100) : undefined;
};

/** The same in every language: a price must not depend on who prints the label. */
export function formatPrice(price: Price | undefined): string | undefined {
  const hundredths = toHundredths(price);
  if (!price || hundredths === undefined) return undefined;
  // "$5.00", but "USD 5.00".
  const gap = /[A-Za-z]$/.test(price.priceCurrency) ? " " : "";
  return `${price.priceCurrency}${gap}${(hundredths / 100).toFixed(2)}`;
}

/** As barcodes hold a price: "125" for 1.25. One that its formula could not tell is no number here either. */
export const toProductCode = (price: Price | undefined): string =>
  String(round(Number(price?.price ?? 0) * 100));
