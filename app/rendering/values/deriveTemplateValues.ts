/*
 * Asks the kind of each item for its value and collects the answers by item id. One time and one
 * context serve the whole label, and the errors are read last, because deriving the items may add
 * to them.
 */
import { now } from "../../core/time";
import type { TemplateDocument } from "../document/template";
import type { DerivationOptions, TemplateValues } from "../document/values";
import { getItemKind, notImplemented } from "../itemKinds";
import { RenderContext } from "./RenderContext";

/** Works out the values of all items of a label. */
export function deriveTemplateValues(
  document: TemplateDocument,
  options: DerivationOptions,
  renderContext = new RenderContext(),
): TemplateValues {
  // A time in the options wins over the current one, as it is spread later.
  const given = { time: now(), ...options };
  const items = Object.fromEntries(
    Object.entries(document.layout.items).map(([id, { type }]) => {
      const derive = getItemKind(type)?.derive ?? notImplemented;
      return [id, derive(document, id, given, renderContext)];
    }),
  );
  // Without a cache the result has no such key at all, not one that is undefined.
  const cache = options.label.templateVars?.cache;
  return {
    items,
    debug: options.debug ?? false,
    ...(cache !== undefined && cache !== null && { cache }),
    errors: renderContext.getErrors(),
  };
}
