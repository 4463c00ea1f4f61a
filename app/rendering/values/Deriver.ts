import type { TemplateDocument } from "../document/template";
import type { DerivationOptions, ItemValue } from "../document/values";
import type { RenderContext } from "./RenderContext";

/** Works out the value of an item for one label. */
export type Deriver = (
  template: TemplateDocument,
  itemId: string,
  options: DerivationOptions,
  renderContext: RenderContext,
) => ItemValue;
