import type { Store } from "redux";
import { logLabels } from "../../core/logging";
import type { State } from "../../core/store/state";
import type { LabelPrinting } from "../printing/labelPrinting";
import type { PrintRequest } from "../printing/PrintRequest";
import { selectAtPrintTimeState, updateSelectedPrinter } from "./state/atPrintTime";
import type { AtPrintTimeState } from "./state/AtPrintTimeState";
import { createRenderContextFromState } from "./state/renderContext";
import { findEditedVariables } from "./state/writtenText";

/** The first error that keeps the labels from being printed. */
export function findValidationError({ inputOrder, inputs }: AtPrintTimeState): string | undefined {
  return inputOrder.flatMap((id) => inputs[id]?.validationErrors ?? [])[0];
}

/** The chosen printer. It counts only for labels of one size; otherwise each size finds its own. */
function getSelectedPrinter({ labels, printConfig: { selectedPrinter, labelSizes } }: AtPrintTimeState) {
  const isForAll = labelSizes.length === 1 && labels.every(({ template }) => !template.media);
  return selectedPrinter && isForAll ? [selectedPrinter] : undefined;
}

function logEditedVariables(state: AtPrintTimeState): void {
  const edited = findEditedVariables(state);
  if (edited.length > 0)
    logLabels("AT_PRINT_TIME_PRODUCT_VARIABLES_EDITED", { json: JSON.stringify(edited) });
}

interface Settings extends Pick<PrintRequest, "countsAsOnHand"> {
  readonly isCollated: boolean;
  readonly debug: boolean;
  readonly rasterizer?: string;
  /** Asks people where something looks wrong. */
  readonly confirm: (quantity: number) => Promise<boolean>;
  /** Called just before printing. It may still refuse. */
  readonly begin?: (state: AtPrintTimeState) => boolean;
}

/**
 * Prints the labels as they are filled in now. Gives the number of copies, or 0 if somebody changed their mind or was
 * told why it can't be printed.
 */
export async function printFilledIn(
  { getState, dispatch }: Pick<Store<State>, "getState" | "dispatch">,
  printLabels: LabelPrinting["printLabels"],
  { confirm, begin, ...settings }: Settings,
): Promise<number> {
  const count = Number(selectAtPrintTimeState(getState()).config.quantity);
  if (!(await confirm(count))) return 0;
  const state = selectAtPrintTimeState(getState());
  if (begin?.(state) === false) return 0;
  const isAccepted = await printLabels({
    ...settings,
    labels: state.labels,
    count,
    renderContext: createRenderContextFromState(state),
    selectedPrinter: getSelectedPrinter(state),
    onPrinterChosen: (printerId) => dispatch(updateSelectedPrinter({ printerId })),
    source: "AT_PRINT_TIME",
  });
  if (!isAccepted) return 0;
  logEditedVariables(state);
  return count;
}
