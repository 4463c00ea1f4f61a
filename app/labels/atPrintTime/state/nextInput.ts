/*
 * Finds the input that follows the active one, starting over at the end of the order. Labels that
 * print by themselves can skip what is filled in, while for others only the printer is passed
 * over.
 */
import type { AtPrintTimeState } from "./AtPrintTimeState";
import { StaticInputItem } from "./inputs";
import { isEmptyValue } from "./values";

const anyEmptyProducts = ({ labels }: Pick<AtPrintTimeState, "labels">): boolean =>
  labels.some(({ product }) => !product?.id);

/** The id of the next input. Undefined once all is filled in for labels that print by themselves. */
export function findNextInput(
  state: AtPrintTimeState,
  { skipNonEmptyInputs }: { readonly skipNonEmptyInputs: boolean },
): string | undefined {
  const { inputOrder, inputs, activeInputId = "", config } = state;
  const at = inputOrder.indexOf(activeInputId);
  const after = (steps: number) => inputOrder[(at + steps) % inputOrder.length];
  if (!config.autoPrint) return after(1) === StaticInputItem.Printer ? after(2) : after(1);
  if (!skipNonEmptyInputs || activeInputId === StaticInputItem.Product) return after(1);
  const isOpen = (id = "") => {
    if (id === StaticInputItem.Product) return anyEmptyProducts(state);
    const input = inputs[id];
    return input !== undefined && isEmptyValue(input.value);
  };
  // The active input is tested last. With three inputs and the second one active, it tries the
  // third, the first and then the second.
  return inputOrder.map((_, step) => after(step + 1)).find(isOpen);
}
