/*
 * Keeps the state of one print while people fill in what its labels ask for. The opening action
 * builds the whole state through handleInitialize, so the others have inputs to work on only after
 * it. Entries, resets and a change of product pass through setInputs, which stores the inputs,
 * writes them into the labels and then validates the result. First values are calculated from the
 * state itself, so a new product has to be in place before inputs are reset. Selectors read
 * initialState while the slice isn't in the store.
 */
import { createAction } from "@reduxjs/toolkit";
import { getId } from "../../../core/globalId";
import { createReducer } from "../../../core/store/createReducer";
import type { StoreModule } from "../../../core/store/dynamicStore";
import type { State } from "../../../core/store/state";
import { getDelimitedList } from "../../../core/text/text";
import { RenderContext } from "../../../rendering/values/RenderContext";
import { reset } from "../../../state/startup";
import {
  type AtPrintTimeState,
  findSharedProduct,
  getProductVariables,
  hasSharedProduct,
  initialState,
  type Product,
  type Tare,
} from "./AtPrintTimeState";
import { getFirstValue, handleInitialize, type Opening } from "./initialize";
import {
  asksFor,
  type AtPrintTimeInput,
  type FlowLabel,
  isProductVariable,
  StaticInputItem,
  type ValueOrUpdater,
} from "./inputs";
import { findPriced, getsEntry, updateLabelTemplateVarValue } from "./renderContext";
import { validateInputs } from "./validation";

declare module "../../../core/store/state" {
  interface State {
    /** Missing unless the flow is open. */
    readonly atPrintTime?: AtPrintTimeState;
  }
}

export const initializeAtPrintTime = createAction<Opening>("INITIALIZE_AT_PRINT_TIME");
export const setActiveInputId = createAction<string>("SET_ACTIVE_INPUT_ID");
/**
 * An updater function gets the value that is in the store when the action is reduced, so quick
 * entries in a row build on each other.
 */
export const updateInputValue = createAction<{
  readonly itemId: string;
  readonly valueOrUpdater: ValueOrUpdater;
}>("UPDATE_INPUT_VALUE");
export const updateItemOrder = createAction<readonly string[]>("UPDATE_ITEM_ORDER");
export const updateSelectedPrinter = createAction<{ readonly printerId: string }>("UPDATE_SELECTED_PRINTER");
/** Sets the product of all labels but those that keep their own. What was entered about another product is dropped. */
export const updateProductForAllLabels = createAction<{ readonly product: Product }>(
  "UPDATE_PRODUCT_FOR_ALL_LABELS",
);
/** `key` is the variable's name in formulas. */
export const updateRenderContextVariable = createAction<{ readonly key: string; readonly value: string }>(
  "UPDATE_RENDER_CONTEXT_VARIABLE",
);
export const setScaleTare = createAction<Tare>("SET_SCALE_TARE");
/** Moves dates that nobody has chosen to the present time, for the next print. */
export const renewDates = createAction("RENEW_AT_PRINT_TIME_DATES");

/** Fills in the inputs, also in the labels that ask for them. */
export const setInputs = (state: AtPrintTimeState, changed: readonly AtPrintTimeInput[]): AtPrintTimeState =>
  validateInputs({
    ...state,
    inputs: { ...state.inputs, ...Object.fromEntries(changed.map((input) => [input.id, input])) },
    labels: changed.reduce(updateLabelTemplateVarValue, state.labels),
  });

/**
 * Gives inputs their first values again, calculated from the state that is passed in. Callers have
 * to put changed labels, products or variables into that state beforehand. Inputs of the whole
 * print have no labelId and are left alone.
 */
function resetInputs(
  state: AtPrintTimeState,
  isReset: (input: AtPrintTimeInput) => boolean,
): AtPrintTimeState {
  // Clearing isChanged lets renewDates move a date again that somebody had chosen for another
  // product.
  const restart = (input: AtPrintTimeInput): AtPrintTimeInput => ({
    ...input,
    value: getFirstValue(state, input),
    isChanged: false,
  });
  const items = Object.values(state.inputs).filter((input) => input.labelId && isReset(input));
  return setInputs(state, items.map(restart));
}

const isDate = ({ type }: AtPrintTimeInput) => type === "DateTimeInput" || type === "DurationDate";

const atPrintTimeReducer = createReducer<AtPrintTimeState>(initialState, (builder) =>
  builder
    .addCase(initializeAtPrintTime, (_state, { payload }) => handleInitialize(payload))
    .addCase(setActiveInputId, (state, { payload }) => ({ ...state, activeInputId: payload }))
    .addCase(updateInputValue, (state, { payload: { itemId, valueOrUpdater } }) => {
      const input = state.inputs[itemId];
      if (!input) return state;
      const value = typeof valueOrUpdater === "function" ? valueOrUpdater(input.value) : valueOrUpdater;
      // The mark protects a chosen date from renewDates, even if the value is the same as before.
      const next = setInputs(state, [{ ...input, value, isChanged: true }]);
      // The quantity is kept twice, as an input and in the config. An entry of "12" goes into
      // both, while a value that isn't text, such as null, makes the one in the config empty.
      return itemId === StaticInputItem.Quantity
        ? { ...next, config: { ...next.config, quantity: typeof value === "string" ? value : "" } }
        : next;
    })
    .addCase(updateItemOrder, (state, { payload }) => ({ ...state, inputOrder: payload }))
    .addCase(updateSelectedPrinter, (state, { payload }) => {
      const { printConfig } = state;
      // An id that isn't in the list leaves no printer selected.
      const selectedPrinter = printConfig.printersForLabelSize.find(({ id }) => id === payload.printerId);
      return { ...state, printConfig: { ...printConfig, selectedPrinter } };
    })
    .addCase(updateProductForAllLabels, (state, { payload: { product } }) => {
      // Without an id the product isn't added to the products, but the labels and variables still
      // take it over.
      const id = getId(product.id);
      const asked = state.inputs[StaticInputItem.Product];
      // The complete state after the choice, from which the first values are calculated. The
      // variables are replaced as a whole, so changes made to those of the previous product go
      // too.
      const chosen: AtPrintTimeState = {
        ...state,
        labels: state.labels.map((label) =>
          label.keepsProduct ? label : { ...label, product: { id: product.id, name: product.name } },
        ),
        products: { ...state.products, ...(id && { [id]: product }) },
        inputs: asked ? { ...state.inputs, [asked.id]: { ...asked, value: product.id } } : state.inputs,
        renderContextConfig: { renderContextVariables: getProductVariables(product) },
      };
      // Inputs are reset if at least one label that takes the new product asks for them. Those
      // that are only on labels with a product of their own keep what was entered.
      return resetInputs(chosen, (input) =>
        state.labels.some((label) => !label.keepsProduct && asksFor(label, input)),
      );
    })
    .addCase(updateRenderContextVariable, (state, { payload: { key, value } }) => {
      const { renderContextVariables } = state.renderContextConfig;
      // The value is stored under the transformed key, so two spellings that transformKey maps to
      // the same key overwrite each other. The inputs are validated again, but nothing is written
      // into the labels.
      const changed = { ...renderContextVariables, [RenderContext.transformKey(key)]: value };
      return validateInputs({ ...state, renderContextConfig: { renderContextVariables: changed } });
    })
    .addCase(setScaleTare, (state, { payload }) => ({ ...state, weightScale: { scaleTare: payload } }))
    .addCase(renewDates, (state) => resetInputs(state, (input) => isDate(input) && !input.isChanged))
    .addCase(reset, () => initialState),
);

/** Removed when the flow closes, so that each opening begins anew. */
export const AtPrintTimeModule: StoreModule = {
  id: "at-print-time-module",
  reducerMap: { atPrintTime: atPrintTimeReducer },
};

export const selectAtPrintTimeState = ({ atPrintTime }: State): AtPrintTimeState =>
  atPrintTime ?? initialState;
export const selectLabels = (state: State) => selectAtPrintTimeState(state).labels;
/** The product that people have chosen, or that came with all labels. */
export const selectSharedProduct = (state: State) => findSharedProduct(selectAtPrintTimeState(state));
export const selectInputs = (state: State) => selectAtPrintTimeState(state).inputs;
export const selectInput = (id: string) => (state: State) => selectInputs(state)[id];
export const selectInputOrder = (state: State) => selectAtPrintTimeState(state).inputOrder;
export const selectActiveInputId = (state: State) => selectAtPrintTimeState(state).activeInputId;
export const selectActiveInput = (state: State) => {
  const { inputs, activeInputId = "" } = selectAtPrintTimeState(state);
  return inputs[activeInputId];
};
/** The input that gets the weight from the scale: the active one, or else the only one for weights. */
export const selectWeighedInput = (state: State): AtPrintTimeInput | undefined => {
  const { inputOrder, inputs, activeInputId } = selectAtPrintTimeState(state);
  const weighed = inputOrder.flatMap((id) => (inputs[id]?.weightScaleConfig?.useScale ? inputs[id] : []));
  // With two weights and neither of them active there is no answer, so that a reading can't land
  // in the wrong one. A single weight gets it even while another input is active.
  return weighed.find(({ id }) => id === activeInputId) ?? (weighed.length === 1 ? weighed[0] : undefined);
};
export const selectConfig = (state: State) => selectAtPrintTimeState(state).config;
export const selectPrintQuantity = (state: State) => selectConfig(state).quantity;
const selectPrintConfig = (state: State) => selectAtPrintTimeState(state).printConfig;
export const selectPrintersForLabelSize = (state: State) => selectPrintConfig(state).printersForLabelSize;
export const selectSelectedPrinter = (state: State) => selectPrintConfig(state).selectedPrinter;
export const selectRenderContextVariables = (state: State) =>
  selectAtPrintTimeState(state).renderContextConfig.renderContextVariables;

/** The labels that get what is entered in an input. */
const findLabelsOf = (state: State, inputId = ""): readonly FlowLabel[] => {
  const flow = selectAtPrintTimeState(state);
  const { labels, inputs } = flow;
  const input = inputs[inputId];
  // Only inputs made from a label's item have a labelId. The rest are told apart by their id
  // below.
  if (input?.labelId) {
    const priced = findPriced(labels);
    return labels.filter((label) => getsEntry(label, input, priced));
  }
  if (inputId === StaticInputItem.Product) return labels.filter(({ keepsProduct }) => !keepsProduct);
  // Quantity, printer and unknown ids hold for all labels, whereas a product's variables hold only
  // for labels with the shared product.
  return isProductVariable(inputId) ? labels.filter((label) => hasSharedProduct(label, flow)) : labels;
};
const getNames = (labels: readonly FlowLabel[]): string => getDelimitedList(labels.map(({ name }) => name));
/** Names the labels for which an entry holds, if the print has several. */
export const selectNamesOf = (inputId: string) => (state: State) =>
  selectLabels(state).length > 1 ? getNames(findLabelsOf(state, inputId)) : undefined;
/**
 * Takes the first of the labels in their order, or undefined if the entry reaches none.
 */
export const selectActiveLabel = (state: State) => findLabelsOf(state, selectActiveInputId(state))[0];
export const selectActiveNames = (state: State) => getNames(findLabelsOf(state, selectActiveInputId(state)));
