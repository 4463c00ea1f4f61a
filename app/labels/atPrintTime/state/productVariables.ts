import { compareNaturally } from "../../../core/text/naturalOrder";
import { isInputType, ItemType } from "../../../rendering/document/ItemType";
import { RenderContext } from "../../../rendering/values/RenderContext";
import { type FlowLabel, itemsOf, settingsOf } from "./inputs";

const { transformKey, parseVariables } = RenderContext;

/** Finds variables in a setting, which may be a record such as a duration with its unit. */
const findVariables = (value: unknown): readonly string[] =>
  typeof value === "object" && value !== null
    ? Object.values(value).flatMap(parseVariables)
    : parseVariables(value);

/** The names of the product's variables that a label uses, without those that are asked for. */
export function parseProductVariables(label: FlowLabel): readonly string[] {
  const items = Object.entries(itemsOf(label)).map(([id, { type }]) => ({
    type,
    settings: settingsOf(label, id),
  }));
  const asked = items.filter(({ type }) => isInputType(type)).map(({ settings }) => nameOf(settings.label));
  const used = items.flatMap(({ type, settings }) =>
    type === ItemType.ProductField
      ? [nameOf(settings.product)]
      : Object.values(settings)
          .flatMap(findVariables)
          .filter((name) => !asked.includes(name)),
  );
  return [...new Set(used)].filter(Boolean).toSorted(compareNaturally);
}

const nameOf = (label: unknown): string => (typeof label === "string" ? transformKey(label) : "");
