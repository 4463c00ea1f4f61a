import { writeNumber } from "../../core/expression";
import { getDelimitedList } from "../../core/text/text";
import type { PrintPlace } from "../document/template";
import type { DerivationOptions } from "../document/values";
import type { Deriver } from "./Deriver";
import { formatFdaNetWeight } from "./netWeight";
import { formatPrice } from "./price";
import { PRODUCT_NAME_KEY, type RenderContext } from "./RenderContext";

/** Writes a value of any kind for people. Undefined for a missing one. */
export function toText(value: unknown): string | undefined {
  if (typeof value === "string") return value;
  if (typeof value === "number") return writeNumber(value);
  if (typeof value === "boolean") return String(value);
  return Array.isArray(value) ? getDelimitedList(value.map((part) => toText(part) ?? "")) : undefined;
}

type Settings = DerivationOptions["template"][string];

/** A kind whose text comes from its settings. */
const fromSettings =
  (read: (settings: NonNullable<Settings>, renderContext: RenderContext) => unknown): Deriver =>
  (_document, id, { template }, renderContext) => ({
    value: toText(read(template[id] ?? {}, renderContext)),
  });

/** The words of a template. Those that begin with "=" and are no formula after all stand as they are. */
export const deriveTextValue = fromSettings(
  ({ input }, renderContext) => renderContext.tryEvaluate(input) ?? input,
);

export const deriveTextTagValue: Deriver = (_document, id, { template, label }) => ({
  value: label.templateVars?.fields?.text?.[String(template[id]?.tag)],
});

/** The text that a person has entered, even if it looks like a formula. */
export const deriveTextInputValue = fromSettings(({ input }) => input);

export const deriveMultiSelectValue = deriveTextInputValue;

/** The unit in which the weight of an item is held. */
export const getWeightUnit = ({ unit, defaultUnit }: NonNullable<Settings>): string =>
  toText(unit) || toText(defaultUnit) || "g";

export const deriveWeightValue = fromSettings((settings) => {
  const input = toText(settings.input);
  return input && `${input} ${getWeightUnit(settings)}`;
});

export const deriveFdaNetWeightValue = fromSettings((settings) => {
  const amount = Number.parseFloat(toText(settings.input) ?? "");
  if (Number.isNaN(amount)) return settings.input;
  try {
    return formatFdaNetWeight(amount, getWeightUnit(settings).toLowerCase());
  } catch {
    return undefined;
  }
});

export const deriveProductNameValue: Deriver = (_document, _id, { label }, renderContext) => ({
  value: toText(renderContext.get(PRODUCT_NAME_KEY)) || label.product?.name || label.name,
});

export const deriveProductVariableValue = fromSettings(({ product }, renderContext) =>
  renderContext.get(toText(product) ?? ""),
);

/** The price of the label, or of its template: the print knows which of them counts. */
export const derivePriceValue: Deriver = (_document, _id, _options, renderContext) => ({
  value: formatPrice(renderContext.getPrice()),
});

type PlaceDetail = "name" | "phoneNumber" | "streetAddress" | "city" | "state" | "zip";

const PLACE_LINES: readonly (readonly PlaceDetail[])[] = [
  ["name"],
  ["streetAddress"],
  ["city", "state", "zip"],
  ["phoneNumber"],
];

/** The settings may list the details that are wanted; else there are all that are known. */
const derivePlaceValue =
  (kind: "company" | "location"): Deriver =>
  (_document, id, { template, place }) => {
    const details: PrintPlace[typeof kind] = place?.[kind];
    const wanted = template[id]?.details as readonly string[] | undefined;
    const lines = PLACE_LINES.map((line) =>
      line.flatMap((detail) => (wanted?.includes(detail) === false ? [] : (details?.[detail] ?? []))),
    );
    const text = lines.map((line) => line.filter(Boolean).join(" ")).filter(Boolean);
    return { value: text.join("\n") || undefined };
  };

export const deriveCompanyValue = derivePlaceValue("company");
export const deriveLocationValue = derivePlaceValue("location");

export const deriveEmployeeNameValue: Deriver = (_document, _id, { place }) => ({ value: place?.employee });
