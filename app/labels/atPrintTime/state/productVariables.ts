import { compareNaturally } from "../../../core/text/naturalOrder";
import { isInputType, ItemType } from "../../../rendering/document/ItemType";
import { RenderContext } from "../../../rendering/values/RenderContext";
import { type FlowLabel, itemsOf, settingsOf } from "./inputs";

const { transformKey, parseVariables } = RenderContext;

/** Some settings are records, such as a duration with its unit. */
const findVariables = (value: unknown): readonly string[] =>
  typeof value === "object" && value !== null
    ? Object.values(value).flatMap(parseVariables)
    : parseVariables(value);

/** What a label says of its product, by the names that formulas have for it. What is asked for is no part of that. */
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
