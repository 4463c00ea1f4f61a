import { parseNumber } from "../../../core/numbers/numberText";
import type { AtPrintTimeState, Tare } from "../state/AtPrintTimeState";
import { type FlowLabel, settingsOf } from "../state/inputs";
import { createLabelContext } from "../state/renderContext";

export const INITIAL_TARE: Tare = { value: 0, unit: "kg", precision: 0 };

/** Tares may be formulas. */
type Evaluate = (value: unknown) => unknown;

/** The number of decimal places with which a tare was written. */
export const getTarePrecision = (tare?: number | string | null): number =>
  String(tare ?? "").split(".")[1]?.length ?? 0;

/**
 * The container's weight by the item's template, or else by its label. Undefined where neither has one, null where its
 * formula gives no weight.
 */
export function findDefaultTare(
  label: FlowLabel,
  itemId: string,
  evaluate: Evaluate,
): Tare | null | undefined {
  const settings = [settingsOf(label, itemId), label.templateVars?.fields?.weight?.[itemId]];
  const found = settings.find((candidate) => candidate?.defaultTareEnable);
  if (!found) return undefined;
  const tare = evaluate(found.tareValue);
  const isNumber = (typeof tare === "number" || typeof tare === "string") && tare !== "";
  const value = isNumber ? parseNumber(tare) : Number.NaN;
  const unit = typeof found.tareUnit === "string" ? found.tareUnit.toLowerCase() : "";
  return Number.isFinite(value) && unit ? { value, unit, precision: getTarePrecision(String(tare)) } : null;
}

/** Whether all containers that the labels name have a weight. */
export const checkIfAllDefaultTareAreValid = (flow: AtPrintTimeState): boolean =>
  flow.labels.every((label) => {
    const context = createLabelContext(flow, label.id);
    return Object.keys(label.template.templateVars ?? {}).every(
      (itemId) => findDefaultTare(label, itemId, (value) => context.tryEvaluate(value)) !== null,
    );
  });
