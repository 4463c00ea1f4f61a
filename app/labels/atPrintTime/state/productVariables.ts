import { compareNaturally } from "../../../core/text/naturalOrder";
import { isInputType, ItemType } from "../../../rendering/document/ItemType";
import type { ItemSettings } from "../../../rendering/document/template";
import { RenderContext } from "../../../rendering/values/RenderContext";
import { type FlowLabel, itemsOf, settingsOf } from "./inputs";

const { transformKey, parseVariables } = RenderContext;

/** Finds variables in a setting, which may be a record such as a duration with its unit. */
const findVariables = (value: unknown): readonly string[] =>
  typeof value === "object" && value !== null
    ? Object.values(value).flatMap(parseVariables)
    : parseVariables(value);

const findItems = (label: FlowLabel, isWanted: (type: string) => boolean): readonly ItemSettings[] =>
  Object.entries(itemsOf(label)).flatMap(([id, { type }]) => (isWanted(type) ? [settingsOf(label, id)] : []));

const isProductField = (type: string) => type === ItemType.ProductField;

/** The names of the variables that a label states as its product's own. */
export const findProductFields = (label: FlowLabel): readonly string[] =>
  findItems(label, isProductField).map(({ product }) => nameOf(product));

/** The names of the product's variables that a label uses, without those that are asked for. */
export function parseProductVariables(label: FlowLabel): readonly string[] {
  const asked = findItems(label, isInputType).map((settings) => nameOf(settings.label));
  const used = findItems(label, (type) => !isProductField(type))
    .flatMap((settings) => Object.values(settings))
    .flatMap(findVariables)
    .filter((name) => !asked.includes(name));
  return [...new Set([...findProductFields(label), ...used])].filter(Boolean).toSorted(compareNaturally);
}

/** The names that people can change for this print: not those of labels that keep a product of their own. */
export const findSharedVariables = (labels: readonly FlowLabel[]): readonly string[] => [
  ...new Set(labels.filter(({ keepsProduct }) => !keepsProduct).flatMap(parseProductVariables)),
];

const nameOf = (label: unknown): string => (typeof label === "string" ? transformKey(label) : "");
