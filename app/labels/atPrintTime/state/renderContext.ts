import { getId } from "../../../core/globalId";
import { isUnitOfMass } from "../../../core/numbers/mass";
import { ItemType } from "../../../rendering/document/ItemType";
import { findPriceSettings } from "../../../rendering/values/price";
import { RenderContext, type Variable } from "../../../rendering/values/RenderContext";
import { mass } from "../../../scale/mass";
import { type AtPrintTimeState, getProductVariables, hasSharedProduct } from "./AtPrintTimeState";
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
export function getItemValue(input: AtPrintTimeInput, label: FlowLabel, itemId: string) {
  const value = resolveInputValue(input, label.id);
  const { weightScaleConfig } = getPropertiesFromTemplateVars(input.type, settingsOf(label, itemId));
  const from = unitOf(input.weightScaleConfig);
  const to = unitOf(weightScaleConfig);
  if (value === "" || from === to || !isUnitOfMass(from) || !isUnitOfMass(to)) return value;
  return mass(Number(value), from).as(to).format(weightScaleConfig?.precision);
}

/** The inputs that formulas can name. */
const findNamed = ({ inputs }: Filled) =>
  Object.values(inputs).filter(({ labelId, label }) => labelId && label);

/** The label that gives its price to those without one. */
export const findPriced = (labels: readonly FlowLabel[]): FlowLabel | undefined =>
  labels.find((label) => findPriceSettings([label]));

/** Whether a label has its price from another one of its product, whose price depends on the entry. */
function isPricedBy(label: FlowLabel, input: AtPrintTimeInput, priced: FlowLabel | undefined): boolean {
  if (!priced || !asksFor(priced, input) || priced.product?.id !== label.product?.id) return false;
  const { transformKey, parseVariables } = RenderContext;
  const names = parseVariables(findPriceSettings([priced])?.price);
  return names.includes(transformKey(input.label)) && !findPriceSettings([label]);
}

/** Whether a label says what is entered there, or has its price from it. */
export const getsEntry = (
  label: FlowLabel,
  input: AtPrintTimeInput,
  priced: FlowLabel | undefined,
): boolean => asksFor(label, input) || isPricedBy(label, input, priced);

/**
 * The variables for the formulas of one label. What it asks for counts most, then what people have changed of its product,
 * then the product itself. What only others ask for is known to formulas where the product has nothing of that name.
 */
function getLabelVariables(
  state: Filled,
  label: FlowLabel,
  priced = findPriced(state.labels),
): readonly Variable[] {
  const { products, renderContextConfig } = state;
  const entered = findNamed(state);
  const fields = findProductFields(label);
  const isOwn = (input: AtPrintTimeInput) => getsEntry(label, input, priced);
  const others = entered.filter(
    (input) => !isOwn(input) && !fields.includes(RenderContext.transformKey(input.label)),
  );
  const product = products[getId(label.product?.id) ?? ""];
  const ofProduct = {
    ...(product && getProductVariables(product)),
    ...(hasSharedProduct(label, state) && renderContextConfig.renderContextVariables),
  };
  return [
    ...others.map((input) => ({ key: input.label, value: resolveInputValue(input) })),
    ...Object.entries(ofProduct).map(([key, value]) => ({ key, value })),
    ...entered.filter(isOwn).map((input) => ({
      key: input.label,
      value: asksFor(label, input)
        ? getItemValue(input, label, input.itemId ?? "")
        : resolveInputValue(input),
    })),
  ];
}

/** The variables for all labels of the print. Formulas find each input by its name. `blank` ones stand for missing ones. */
export function createRenderContextFromState(state: Filled, blank: readonly Variable[] = []): RenderContext {
  const { labels, renderContextConfig } = state;
  const priced = findPriced(labels);
  return new RenderContext(
    [
      ...blank,
      ...Object.entries(renderContextConfig.renderContextVariables),
      ...findNamed(state).map((input) => [input.label, resolveInputValue(input)] as const),
    ],
    labels,
    new Map(labels.map((label) => [label.id, [...blank, ...getLabelVariables(state, label, priced)]])),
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
  return createRenderContextFromState(
    state,
    findSharedVariables(state.labels).map((key) => ({ key, value: "" })),
  );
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
