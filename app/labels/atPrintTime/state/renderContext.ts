import { getId } from "../../../core/globalId";
import { ItemType } from "../../../rendering/document/ItemType";
import { RenderContext } from "../../../rendering/values/RenderContext";
import { type AtPrintTimeState, getProductVariables } from "./AtPrintTimeState";
import {
  asksFor,
  type AtPrintTimeInput,
  type FlowLabel,
  itemsOf,
  settingsOf,
  StaticInputItem,
} from "./inputs";
import { parseProductVariables } from "./productVariables";
import { resolveInputValue } from "./values";

type Filled = Pick<AtPrintTimeState, "labels" | "inputs" | "renderContextConfig">;

/** The variables for all labels of the print. Formulas find each input by its name. */
export function createRenderContextFromState({ labels, inputs, renderContextConfig }: Filled): RenderContext {
  const entered = Object.values(inputs).filter(({ labelId, label }) => labelId && label);
  return new RenderContext(
    [
      ...Object.entries(renderContextConfig.renderContextVariables),
      ...entered.map((input) => [input.label, resolveInputValue(input)] as const),
    ],
    labels,
  );
}

/**
 * The variables for the formulas of one label: those of its own product, and over them what was entered for the print.
 */
export function createLabelContext(
  { products, ...state }: Filled & Pick<AtPrintTimeState, "products">,
  labelId: string | undefined,
): RenderContext {
  const label = state.labels.find(({ id }) => id === labelId);
  if (!label) return createRenderContextFromState(state);
  const product = products[getId(label.product?.id) ?? ""];
  const own = product && getProductVariables(product);
  const entered = state.renderContextConfig.renderContextVariables;
  return createRenderContextFromState({
    ...state,
    labels: [label],
    renderContextConfig: { renderContextVariables: { ...own, ...entered } },
  });
}

/** The variables for the preview. Until a product is chosen, its variables are blank, and nobody can print. */
export function createPreviewContext(state: Filled): RenderContext {
  const product = state.inputs[StaticInputItem.Product];
  if (!product || product.value) return createRenderContextFromState(state);
  const blank = Object.fromEntries(state.labels.flatMap(parseProductVariables).map((key) => [key, ""]));
  const entered = state.renderContextConfig.renderContextVariables;
  return createRenderContextFromState({
    ...state,
    renderContextConfig: { renderContextVariables: { ...blank, ...entered } },
  });
}

/** Writes an input's value into the settings of each label that has the item, since labels are drawn from these. */
export function updateLabelTemplateVarValue(
  labels: readonly FlowLabel[],
  input: AtPrintTimeInput,
): readonly FlowLabel[] {
  const value = resolveInputValue(input);
  return labels.map((label) => {
    if (!asksFor(label, input)) return label;
    // Weights of the same name are asked for once.
    const isSame = (itemId: string) =>
      itemId === input.itemId ||
      (input.type === ItemType.WeightInput && asksFor(label, { ...input, itemId }));
    const changed = Object.keys(itemsOf(label))
      .filter(isSame)
      .map((id) => [id, { ...settingsOf(label, id), input: value }]);
    const templateVars = { ...label.template.templateVars, ...Object.fromEntries(changed) };
    return { ...label, template: { ...label.template, templateVars } };
  });
}
