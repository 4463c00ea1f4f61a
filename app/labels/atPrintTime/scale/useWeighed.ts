/*
 * Turns the live readings of the scale into the numbers for the active weight form: net, gross and
 * tare in the input's unit, beside the unit price found for the same item.
 */
import { useMemo } from "react";
import { useSelector } from "react-redux";
import { findUnitPrice } from "../../../rendering/values/price";
import { mass } from "../../../scale/mass";
import { selectAtPrintTimeState, selectWeighedInput } from "../state/atPrintTime";
import { createLabelContext } from "../state/renderContext";
import { useWeightScale } from "./WeightScaleProvider";

/** The weight on the scale, in the unit of the input that gets it. Undefined without such an input or a reading. */
export function useWeighed() {
  const { netWeight, grossWeight, scaleTare } = useWeightScale();
  const input = useSelector(selectWeighedInput);
  const flow = useSelector(selectAtPrintTimeState);
  const { itemId, labelId } = input ?? {};
  // Readings change often, but the price depends just on the flow and the input's ids, so it isn't
  // searched again for each reading.
  const priceItem = useMemo(() => {
    const context = createLabelContext(flow, labelId);
    const labels = flow.labels.filter(({ id }) => id === labelId);
    return findUnitPrice(labels, itemId, (value) => context.tryEvaluate(value));
  }, [flow, itemId, labelId]);
  const config = input?.weightScaleConfig;
  // This exit has to stay below the hooks, which React must meet in the same order on each render.
  if (!config?.useScale || !netWeight || !grossWeight) return undefined;
  const unit = config.unit.toLowerCase();
  return {
    value: netWeight.as(unit),
    grossWeight: grossWeight.as(unit),
    tareValue: mass(scaleTare.value, scaleTare.unit).as(unit),
    priceItem,
    precision: config.precision,
  };
}
