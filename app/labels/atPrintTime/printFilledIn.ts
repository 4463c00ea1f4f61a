import type { Store } from "redux";
import { logLabels } from "../../core/logging";
import type { State } from "../../core/store/state";
import type { LabelPrinting } from "../printing/labelPrinting";
import { selectAtPrintTimeState } from "./state/atPrintTime";
import { type AtPrintTimeState, findSharedProduct, getProductVariables } from "./state/AtPrintTimeState";
import { createRenderContextFromState } from "./state/renderContext";

/** The first thing that keeps the labels from being printed. */
export function findValidationError({ inputOrder, inputs }: AtPrintTimeState): string | undefined {
  return inputOrder.flatMap((id) => inputs[id]?.validationErrors ?? [])[0];
}

/** Chosen for labels of one size. Otherwise each finds its own. */
function getSelectedPrinter({ labels, printConfig: { selectedPrinter, labelSizes } }: AtPrintTimeState) {
  const isForAll = labelSizes.length === 1 && labels.every(({ template }) => !template.media);
  return selectedPrinter && isForAll ? [selectedPrinter] : undefined;
}

/** What a label says of its product then differs from what the product says. */
function logEditedVariables(state: AtPrintTimeState): void {
  const product = findSharedProduct(state);
  const own = product ? getProductVariables(product) : {};
  const edited = Object.entries(state.renderContextConfig.renderContextVariables)
    .filter(([variable, value]) => value !== own[variable])
    .map(([variable, editedValue]) => ({ editedValue, originalValue: own[variable], variable }));
  if (edited.length > 0)
    logLabels("AT_PRINT_TIME_PRODUCT_VARIABLES_EDITED", { json: JSON.stringify(edited) });
}

interface Settings {
  readonly isCollated: boolean;
  readonly debug: boolean;
  /** Asked where there are unusually many. */
  readonly confirmQuantity: (quantity: number) => Promise<boolean>;
}

/**
 * Prints the labels as they are filled in now. Gives the number of copies: none when somebody thought better of it, or was told
 * why not.
 */
export async function printFilledIn(
  { getState }: Pick<Store<State>, "getState">,
  printLabels: LabelPrinting["printLabels"],
  { confirmQuantity, ...settings }: Settings,
): Promise<number> {
  const count = Number(selectAtPrintTimeState(getState()).config.quantity);
  if (!(await confirmQuantity(count))) return 0;
  const state = selectAtPrintTimeState(getState());
  const isAccepted = await printLabels({
    ...settings,
    labels: state.labels,
    count,
    renderContext: createRenderContextFromState(state),
    selectedPrinter: getSelectedPrinter(state),
    source: "AT_PRINT_TIME",
  });
  if (!isAccepted) return 0;
  logEditedVariables(state);
  return count;
}
