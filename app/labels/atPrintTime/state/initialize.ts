import { getId } from "../../../core/globalId";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import type { CloudPrinter } from "../../../peripherals/printers/CloudPrinter";
import type { ItemType } from "../../../rendering/document/ItemType";
import type { Preferences } from "../../../state/settings/preferences";
import {
  type AtPrintTimeState,
  findSharedProduct,
  getProductVariables,
  initialState,
  type Product,
} from "./AtPrintTimeState";
import {
  type AtPrintTimeInput,
  deriveItemOrder,
  type FlowLabel,
  getPropertiesFromTemplateVars,
  itemsOf,
  settingsOf,
  StaticInputItem,
  type ValidationRule,
} from "./inputs";
import { getAllLabelSizes, getPreferredPrinter, getPrintersForCurrentLabelSize } from "./printers";
import { createRenderContextFromState, updateLabelTemplateVarValue } from "./renderContext";
import { validateInputs } from "./validation";
import { getEmptyValuesByItemType } from "./values";

export interface Opening {
  readonly autoPrint: boolean;
  /** At least one. */
  readonly labels: readonly FlowLabel[];
  /** Those of the labels. */
  readonly products: readonly Product[];
  readonly printers: readonly PrinterDevice[];
  readonly cloudPrinters: readonly CloudPrinter[];
  readonly preferences: Preferences;
  readonly utilityLabelSize?: string | null;
}

/** Templates may leave their size to their layout. */
function withSize(label: FlowLabel): FlowLabel {
  const { data, ...template } = label.template;
  const width = template.width || (data?.size.width ?? 0);
  const height = template.height || data?.size.height;
  return {
    ...label,
    template: { ...template, width, height, data: data && { ...data, size: { width, height } } },
  };
}

/** Labels of one template bring the same rules. */
function collectRules(labels: readonly FlowLabel[]): readonly ValidationRule[] {
  const rules = labels.flatMap(
    ({ template }) => (template.templateVars?.validationRules ?? []) as readonly ValidationRule[],
  );
  return [...new Map(rules.map((rule) => [JSON.stringify(rule), rule])).values()];
}

/** Of several labels that have the item, the last one counts. */
function createItemInput(id: string, state: AtPrintTimeState): AtPrintTimeInput {
  const label = state.labels.findLast((candidate) => itemsOf(candidate)[id])!;
  const settings = settingsOf(label, id);
  const type = itemsOf(label)[id]!.type as ItemType;
  return {
    id,
    label: typeof settings.label === "string" ? settings.label : "",
    type,
    value: getEmptyValuesByItemType(type, settings, createRenderContextFromState(state)),
    labelId: label.id,
    ...getPropertiesFromTemplateVars(type, settings),
  };
}

/** Labels may come with the product that they ask for. */
const createStaticInput = (id: StaticInputItem, product?: Product): AtPrintTimeInput => ({
  id,
  label: "",
  type: id,
  value: id === StaticInputItem.Product ? (product?.id ?? null) : null,
});

const unique = (ids: readonly string[]): readonly string[] => [...new Set(ids)];

/** What is asked for, and in which order. */
export function handleInitialize(opening: Opening): AtPrintTimeState {
  const { autoPrint, preferences, utilityLabelSize } = opening;
  const labels = opening.labels.map(withSize);
  const products = Object.fromEntries(opening.products.map((product) => [getId(product.id) ?? "", product]));
  const determineProductAtPrintTime = labels.some((label) => label.templateVars?.determineProductAtPrintTime);

  const orders = labels.map(deriveItemOrder);
  const filled = unique(orders.flatMap(({ nonEmptyItemOrder }) => nonEmptyItemOrder));
  const empty = unique(orders.flatMap(({ emptyItemOrder }) => emptyItemOrder));
  const items = [...filled, ...empty];

  const labelSizes = getAllLabelSizes(labels, utilityLabelSize);
  const [first] = labels;
  const [size = ""] = labelSizes;
  const printersForLabelSize = getPrintersForCurrentLabelSize(opening, size, items.length === 0);
  const canChoosePrinter =
    printersForLabelSize.length > 1 &&
    labelSizes.length === 1 &&
    labels.every(({ template }) => !template.media);

  const begun: AtPrintTimeState = {
    ...initialState,
    labels,
    products,
    config: {
      ...initialState.config,
      autoPrint,
      determineProductAtPrintTime,
      allowAtPrintTimeProductEdits: labels.at(-1)?.templateVars?.allowAtPrintTimeProductEdits ?? false,
    },
    printConfig: {
      printersForLabelSize,
      labelSizes,
      selectedPrinter: first && getPreferredPrinter(printersForLabelSize, first, size, preferences),
    },
  };
  const product = findSharedProduct(begun);
  const state = product
    ? { ...begun, renderContextConfig: { renderContextVariables: getProductVariables(product) } }
    : begun;

  const inputOrder = [
    ...(canChoosePrinter ? [StaticInputItem.Printer] : []),
    ...(determineProductAtPrintTime ? [StaticInputItem.Product] : []),
    ...items,
    ...(autoPrint ? [] : [StaticInputItem.Quantity]),
  ];
  const rules = collectRules(labels);
  const inputs = inputOrder.map((id): AtPrintTimeInput => {
    const input = items.includes(id)
      ? createItemInput(id, state)
      : createStaticInput(id as StaticInputItem, product);
    return { ...input, validationRules: rules.filter(({ operands }) => operands[0] === id) };
  });
  return validateInputs({
    ...state,
    inputOrder,
    inputs: Object.fromEntries(inputs.map((input) => [input.id, input])),
    // What is empty comes first to whoever fills it in.
    activeInputId: determineProductAtPrintTime ? StaticInputItem.Product : (empty[0] ?? inputOrder[0]),
    labels: inputs.reduce(updateLabelTemplateVarValue, labels),
  });
}
