import { getId } from "../../../core/globalId";
import { isUnitOfMass } from "../../../core/numbers/mass";
import { ItemType } from "../../../rendering/document/ItemType";
import { RenderContext, type Variable } from "../../../rendering/values/RenderContext";
import { mass } from "../../../scale/mass";
import { type AtPrintTimeState, findSharedProduct, getProductVariables } from "./AtPrintTimeState";
import {
  asksFor,
  type AtPrintTimeInput,
  type FlowLabel,
  getPropertiesFromTemplateVars,
  itemsOf,
  settingsOf,
  StaticInputItem,
} from "./inputs";
import { findProductFields, findSharedVariables } from "./productVariables";
import { resolveInputValue } from "./values";

type Filled = Pick<AtPrintTimeState, "labels" | "inputs" | "products" | "renderContextConfig">;

const unitOf = (config: AtPrintTimeInput["weightScaleConfig"]) => config?.unit.toLowerCase() ?? "";

/** An input's value as one item of a label states it: a weight may have another unit there than where people enter it. */
function getItemValue(input: AtPrintTimeInput, label: FlowLabel, itemId: string) {
  const value = resolveInputValue(input);
  const { weightScaleConfig } = getPropertiesFromTemplateVars(input.type, settingsOf(label, itemId));
  const from = unitOf(input.weightScaleConfig);
  const to = unitOf(weightScaleConfig);
  if (value === "" || from === to || !isUnitOfMass(from) || !isUnitOfMass(to)) return value;
  return mass(Number(value), from).as(to).format(weightScaleConfig?.precision);
}

/** The inputs that formulas can name. */
const findNamed = ({ inputs }: Filled) =>
  Object.values(inputs).filter(({ labelId, label }) => labelId && label);

/**
 * The variables for the formulas of one label. What it asks for counts most, then what people have changed of its product,
 * then the product itself. What only others ask for is known to formulas where the product has nothing of that name.
 */
function getLabelVariables(state: Filled, label: FlowLabel): readonly Variable[] {
  const { products, renderContextConfig } = state;
  const entered = findNamed(state);
  const fields = findProductFields(label);
  const others = entered.filter(
    (input) => !asksFor(label, input) && !fields.includes(RenderContext.transformKey(input.label)),
  );
  const own = entered.filter((input) => asksFor(label, input));
  const productId = getId(label.product?.id);
  const product = products[productId ?? ""];
  const isShared = !label.keepsProduct || productId === getId(findSharedProduct(state)?.id);
  const ofProduct = {
    ...(product && getProductVariables(product)),
    ...(isShared && renderContextConfig.renderContextVariables),
  };
  return [
    ...others.map((input) => ({ key: input.label, value: resolveInputValue(input) })),
    ...Object.entries(ofProduct).map(([key, value]) => ({ key, value })),
    ...own.map((input) => ({ key: input.label, value: getItemValue(input, label, input.itemId ?? "") })),
  ];
}

/** The variables for all labels of the print. Formulas find each input by its name. */
export function createRenderContextFromState(state: Filled): RenderContext {
  const { labels, renderContextConfig } = state;
  return new RenderContext(
    [
      ...Object.entries(renderContextConfig.renderContextVariables),
      ...findNamed(state).map((input) => [input.label, resolveInputValue(input)] as const),
    ],
    labels,
    new Map(labels.map((label) => [label.id, getLabelVariables(state, label)])),
  );
}

export function createLabelContext(state: Filled, labelId: string | undefined): RenderContext {
  const label = state.labels.find(({ id }) => id === labelId);
  return label
    ? new RenderContext(getLabelVariables(state, label), [label])
    : createRenderContextFromState(state);
}

/** The variables for the preview. Until a product is chosen, its variables are blank, and nobody can print. */
export function createPreviewContext(state: Filled): RenderContext {
  const product = state.inputs[StaticInputItem.Product];
  if (!product || product.value) return createRenderContextFromState(state);
  const blank = Object.fromEntries(findSharedVariables(state.labels).map((key) => [key, ""]));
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
  return labels.map((label) => {
    if (!asksFor(label, input)) return label;
    // Weights of the same name are asked for once.
    const isSame = (itemId: string) =>
      itemId === input.itemId ||
      (input.type === ItemType.WeightInput && asksFor(label, { ...input, itemId }));
    const changed = Object.keys(itemsOf(label))
      .filter(isSame)
      .map((id) => [id, { ...settingsOf(label, id), input: getItemValue(input, label, id) }]);
    const templateVars = { ...label.template.templateVars, ...Object.fromEntries(changed) };
    return { ...label, template: { ...label.template, templateVars } };
  });
}
