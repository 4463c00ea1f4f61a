/*
 * Builds the state with which the flow opens. Labels first get their sizes, then their items are
 * merged into one list of inputs, and the printers are looked up for the size. First values depend
 * on the product's variables, so a state with labels, products and variables is put together
 * before any item gets its input. At the end the values are written into the labels and validated.
 * The calculation of first values also serves later resets, which pass in the state as it is by
 * then.
 */
import { getId } from "../../../core/globalId";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import type { CloudPrinter } from "../../../peripherals/printers/CloudPrinter";
import type { LabelSize } from "../../../peripherals/printers/labelSize";
import { ItemType } from "../../../rendering/document/ItemType";
import type { Preferences } from "../../../state/settings/preferences";
import { fitToPaper, takesSizeOfPaper } from "../../utilityLabels/fitToPaper";
import {
  type AtPrintTimeState,
  findSharedProduct,
  getProductVariables,
  initialState,
  type Product,
} from "./AtPrintTimeState";
import { type DurationDateFields, joinDays } from "./durationDate";
import {
  asksFor,
  type AtPrintTimeInput,
  deriveItemOrder,
  type FlowLabel,
  getCaption,
  getPropertiesFromTemplateVars,
  type InputValue,
  itemsOf,
  settingsOf,
  StaticInputItem,
} from "./inputs";
import { getAllLabelSizes, getPreferredPrinter, getPrintersForCurrentLabelSize } from "./printers";
import { createLabelContext, updateLabelTemplateVarValue } from "./renderContext";
import { validateInputs } from "./validation";
import { getEmptyValuesByItemType } from "./values";

export interface Opening {
  readonly autoPrint: boolean;
  /** At least one label. */
  readonly labels: readonly FlowLabel[];
  /** The products of the labels. */
  readonly products: readonly Product[];
  readonly printers: readonly PrinterDevice[];
  readonly cloudPrinters: readonly CloudPrinter[];
  readonly preferences: Preferences;
  /** The size of the paper, for labels without a size of their own. */
  readonly paper?: LabelSize;
  /** The number of copies to begin with, where it is known. */
  readonly quantity?: number;
}

/** Gives the label a size. Templates may leave that to the paper or to their layout. Continuous stock has no height. */
function withSize(label: FlowLabel, paper: LabelSize | undefined): FlowLabel {
  if (paper && takesSizeOfPaper(label)) return fitToPaper(label, paper);
  const { data, ...template } = label.template;
  // A width of 0 or a missing one is taken from the layout, but a height only if it is exactly 0.
  // A template of 0 by 0 with a layout of 50 by 30 becomes 50 by 30, while a missing height stays
  // missing.
  const width = template.width || (data?.size.width ?? 0);
  const height = template.height === 0 ? data?.size.height : template.height;
  return {
    ...label,
    template: { ...template, width, height, data: data && { ...data, size: { width, height } } },
  };
}

interface AskedItem extends Pick<AtPrintTimeInput, "id" | "label"> {
  readonly itemId: string;
  readonly type: ItemType;
}

/** The items that the labels ask for, each once: first those with a value, then the empty ones. */
function collectItems(labels: readonly FlowLabel[]): {
  readonly filled: readonly AskedItem[];
  readonly empty: readonly AskedItem[];
} {
  // Shared by both passes below, so an item found on one label is known when the next one is
  // looked at.
  const known: AskedItem[] = [];
  const collect = (label: FlowLabel, itemIds: readonly string[]) =>
    itemIds.flatMap((itemId): readonly AskedItem[] => {
      const others = known.filter((item) => item.itemId === itemId);
      if (others.some((item) => asksFor(label, item))) return [];
      // Templates may use one id for different items. Say item 3 is a weight in template 5 and a
      // date in template 7: the date is collected first and keeps the id "3", and the weight
      // becomes "3 of 5", so that neither input replaces the other.
      const id = others.length === 0 ? itemId : `${itemId} of ${label.template.id}`;
      const type = itemsOf(label)[itemId]!.type as ItemType;
      const item = { id, itemId, type, label: getCaption(label, itemId) };
      known.push(item);
      return [item];
    });
  const orders = labels.map((label) => ({ label, ...deriveItemOrder(label) }));
  return {
    filled: orders.flatMap(({ label, nonEmptyItemOrder }) => collect(label, nonEmptyItemOrder)),
    empty: orders.flatMap(({ label, emptyItemOrder }) => collect(label, emptyItemOrder)),
  };
}

type Asked = Pick<AtPrintTimeInput, "itemId" | "type" | "label">;

/** The value of an input until somebody changes it. */
export function getFirstValue(state: AtPrintTimeState, asked: Asked): InputValue {
  const { type, itemId = "" } = asked;
  const labels = state.labels.filter((label) => asksFor(label, asked));
  // Each label is evaluated in its own context, as its product may differ from that of the others.
  const values = labels.map((label) =>
    getEmptyValuesByItemType(type, settingsOf(label, itemId), createLabelContext(state, label.id)),
  );
  if (type !== ItemType.DurationDate) return values.at(-1) ?? null;
  // The days are kept by label id, so that getDayOfLabel can find each label's own. joinDays needs
  // at least one of them, so some label must still ask for the input.
  return joinDays(Object.fromEntries(labels.map(({ id }, at) => [id, values[at] as DurationDateFields])));
}

/** If several labels have the item, the settings of the last one count. */
function createItemInput(item: AskedItem, state: AtPrintTimeState): AtPrintTimeInput {
  const { itemId, type } = item;
  const labels = state.labels.filter((label) => asksFor(label, item));
  const label = labels.at(-1)!;
  const settings = settingsOf(label, itemId);
  return {
    ...item,
    value: getFirstValue(state, item),
    labelId: label.id,
    ...getPropertiesFromTemplateVars(type, settings, itemsOf(label)[itemId]),
  };
}

/** Inputs of the whole print. Labels may bring the product along that they ask for. */
const createStaticInput = (id: StaticInputItem, product?: Product): AtPrintTimeInput => ({
  id,
  label: "",
  type: id,
  value: id === StaticInputItem.Product ? (product?.id ?? null) : null,
});

/** The state with which the flow opens: its inputs and their order. */
export function handleInitialize(opening: Opening): AtPrintTimeState {
  const { autoPrint, preferences, paper, quantity = initialState.config.quantity } = opening;
  const asksForProduct = ({ templateVars }: FlowLabel) => Boolean(templateVars?.determineProductAtPrintTime);
  const determineProductAtPrintTime = opening.labels.some(asksForProduct);
  // Labels keep their product only if another label asks for one. With label A asking, B bringing
  // a product and C having none, B keeps its own and the choice applies to A and C.
  const labels = opening.labels.map((label) => ({
    ...withSize(label, paper),
    keepsProduct: determineProductAtPrintTime && Boolean(label.product?.id) && !asksForProduct(label),
  }));
  const products = Object.fromEntries(opening.products.map((product) => [getId(product.id) ?? "", product]));

  const { filled, empty } = collectItems(labels);
  const items = [...filled, ...empty];

  const labelSizes = getAllLabelSizes(labels);
  const [first] = labels;
  const [size = ""] = labelSizes;
  const asksForNothing = items.length === 0 && !determineProductAtPrintTime;
  const printersForLabelSize = getPrintersForCurrentLabelSize(opening, labels, size, asksForNothing);
  // One choice has to suit the whole print, so it is offered only for a single size and if no
  // template has media set.
  const canChoosePrinter =
    printersForLabelSize.length > 1 &&
    labelSizes.length === 1 &&
    labels.every(({ template }) => !template.media);

  // Still without variables, because findSharedProduct has to see the labels and products first.
  const begun: AtPrintTimeState = {
    ...initialState,
    labels,
    products,
    config: {
      ...initialState.config,
      autoPrint,
      quantity,
      allowAtPrintTimeProductEdits:
        labels.findLast(({ keepsProduct }) => !keepsProduct)?.templateVars?.allowAtPrintTimeProductEdits ??
        false,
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

  const ofPrint = (id: StaticInputItem) => createStaticInput(id, product);
  // People go through the inputs in this order: printer and product before the items, the quantity
  // last. Labels that print by themselves don't ask for a quantity.
  const inputs = [
    ...(canChoosePrinter ? [ofPrint(StaticInputItem.Printer)] : []),
    ...(determineProductAtPrintTime ? [ofPrint(StaticInputItem.Product)] : []),
    ...items.map((item) => createItemInput(item, state)),
    ...(autoPrint ? [] : [ofPrint(StaticInputItem.Quantity)]),
  ];
  const inputOrder = inputs.map(({ id }) => id);
  // If printer, date, weight and quantity are asked for, the weight is active, as the date already
  // has a value. Without an empty item it is the first input of the order, unless the product is
  // asked for.
  return validateInputs({
    ...state,
    inputOrder,
    inputs: Object.fromEntries(inputs.map((input) => [input.id, input])),
    // The first empty input is the active one.
    activeInputId: determineProductAtPrintTime ? StaticInputItem.Product : (empty[0]?.id ?? inputOrder[0]),
    labels: inputs.reduce(updateLabelTemplateVarValue, labels),
  });
}
