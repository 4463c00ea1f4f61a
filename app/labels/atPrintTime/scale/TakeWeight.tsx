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
 * Has the labels weigh what lies on the scale: nothing while it sways, or while it is still the last product. Labels that print
 * by themselves go on as soon as it has settled.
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
  // A scale that was unplugged takes its weight with it. People may type one then.
  useEffect(() => (connected ? () => fillIn("") : undefined), [connected, fillIn]);

  const goOn = useStable(() => {
    handleNext(undefined, { skipNonEmptyInputs: true });
    const next = selectActiveInput(store.getState());
    // What was just weighed is not the next thing that is asked for.
    if (next?.id !== id && next?.weightScaleConfig?.useScale) requireClear();
  });
  const hasSettled = Boolean(weight) && weight === value && !validationErrors;
  const goesOn = autoPrint && hasSettled && id === activeId && !isPrinting;
  useEffect(() => {
    if (goesOn) goOn();
  }, [goesOn, id, goOn]);
  return null;
};
