import type { State } from "../../../core/store/state";
import { ItemType } from "../../../rendering/document/ItemType";
import { selectAtPrintTimeState } from "./atPrintTime";
import { type AtPrintTimeState, findSharedProduct, getProductVariables } from "./AtPrintTimeState";

interface EditedVariable {
  readonly variable: string;
  readonly editedValue: unknown;
  readonly originalValue: unknown;
}

/** Variables that people have changed for this print. */
export function findEditedVariables(state: AtPrintTimeState): readonly EditedVariable[] {
  const product = findSharedProduct(state);
  const own = product ? getProductVariables(product) : {};
  return Object.entries(state.renderContextConfig.renderContextVariables)
    .filter(([variable, value]) => value !== own[variable])
    .map(([variable, editedValue]) => ({ editedValue, originalValue: own[variable], variable }));
}

/**
 * All words that people have typed, which must not be lost without a question. Numbers and dates are quickly entered
 * again.
 */
export const selectWrittenText = (state: State): string => {
  const flow = selectAtPrintTimeState(state);
  const typed = Object.values(flow.inputs)
    .filter(({ type, isChanged }) => type === ItemType.TextInput && isChanged)
    .map(({ value }) => value);
  return [...typed, ...findEditedVariables(flow).map(({ editedValue }) => editedValue)].join("\n").trim();
};
