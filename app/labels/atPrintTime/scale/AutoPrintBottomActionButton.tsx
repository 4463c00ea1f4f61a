import { useSelector } from "react-redux";
import { BottomActionButton } from "../../../components/BottomActionButton";
import { t } from "../../../core/translator";
import { useAtPrintTime } from "../AtPrintTimeProvider";
import { PrintButton } from "../PrintButton";
import {
  selectActiveInput,
  selectActiveInputId,
  selectInputOrder,
  selectWeighedInput,
} from "../state/atPrintTime";
import { getScaleHint, getTareHint } from "./weighing";
import { useWeightScale, WeightScaleMode } from "./WeightScaleProvider";

/** The button for labels that print by themselves: leads to the next input, or says what the scale waits for. */
export const AutoPrintBottomActionButton = () => {
  const { handleNext } = useAtPrintTime();
  const { connected } = useWeightScale();
  const activeId = useSelector(selectActiveInputId);
  const isLast = useSelector(selectInputOrder).at(-1) === activeId;
  const weighed = useSelector(selectWeighedInput);
  const isMissing = weighed !== undefined && Number(weighed.value) <= 0;
  // Without a scale a weight was typed, and is printed like everything that is typed.
  const waitsForScale = weighed?.id === activeId ? connected || isMissing : isLast && isMissing;
  if (waitsForScale) return <ScaleEntryMainActionButton />;
  return isLast ? (
    <PrintButton />
  ) : (
    <BottomActionButton key={activeId} buttonText={t("Press to continue")} onPress={() => handleNext()} />
  );
};

/** Says what the scale needs. A press on it never prints. */
const ScaleEntryMainActionButton = () => {
  const { isPrinting } = useAtPrintTime();
  const scale = useWeightScale();
  const refusal = useSelector(selectActiveInput)?.validationErrors?.[0];
  if (scale.mode === WeightScaleMode.ManualTare) {
    const hint = getTareHint(scale);
    return hint ? (
      <BottomActionButton color="black" buttonText={hint} />
    ) : (
      <BottomActionButton buttonText={t("Record tare")} onPress={scale.tareScale} />
    );
  }
  if (isPrinting) return <BottomActionButton color="green" loading buttonText={t("Auto printing")} />;
  return (
    <BottomActionButton color="black" buttonText={getScaleHint(scale) ?? refusal ?? t("Stabilizing...")} />
  );
};
