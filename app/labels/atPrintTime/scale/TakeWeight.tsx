import { useEffect } from "react";
import { useDispatch, useSelector, useStore } from "react-redux";
import { useStable } from "../../../components/useStable";
import type { State } from "../../../core/store/state";
import { useAtPrintTime } from "../AtPrintTimeProvider";
import {
  selectActiveInput,
  selectActiveInputId,
  selectConfig,
  selectWeighedInput,
  updateInputValue,
} from "../state/atPrintTime";
import { findWeight } from "./weighing";
import { useWeightScale } from "./WeightScaleProvider";

/**
 * Fills the weight on the scale into the labels. There is none while it sways, or while the last product still lies
 * there. Labels that print by themselves go on as soon as it has settled.
 */
export const TakeWeight = () => {
  const store = useStore<State>();
  const dispatch = useDispatch();
  const { handleNext, isPrinting } = useAtPrintTime();
  const scale = useWeightScale();
  const { connected, requireClear } = scale;
  const { autoPrint } = useSelector(selectConfig);
  const activeId = useSelector(selectActiveInputId);
  const { id, value, validationErrors, weightScaleConfig } = useSelector(selectWeighedInput) ?? {};
  const weight = connected && weightScaleConfig ? findWeight(scale, weightScaleConfig) : undefined;

  const fillIn = useStable((text: string) => {
    if (id !== undefined) dispatch(updateInputValue({ itemId: id, valueOrUpdater: text }));
  });
  useEffect(() => {
    if (weight !== undefined && weight !== value) fillIn(weight);
  }, [weight, value, fillIn]);
  // Clears the weight when the scale is unplugged. Then people can type one.
  useEffect(() => (connected ? () => fillIn("") : undefined), [connected, fillIn]);

  const goOn = useStable(() => {
    handleNext(undefined, { skipNonEmptyInputs: true });
    const next = selectActiveInput(store.getState());
    // The weighed product has to go before the next weight that is asked for.
    if (next?.id !== id && next?.weightScaleConfig?.useScale) requireClear();
  });
  const hasSettled = Boolean(weight) && weight === value && !validationErrors;
  const goesOn = autoPrint && hasSettled && id === activeId && !isPrinting;
  useEffect(() => {
    if (goesOn) goOn();
  }, [goesOn, id, goOn]);
  return null;
};
