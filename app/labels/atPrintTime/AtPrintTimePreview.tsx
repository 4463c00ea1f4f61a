import { useMemo } from "react";
import { useSelector } from "react-redux";
import { describeWhoPrints } from "../../printing/queue/getPrintObject";
import { selectAuthedPerson } from "../../state/auth/personAuth";
import { PrintPreviewContainer } from "../preview/PrintPreviewContainer";
import { isCloudPrinter } from "../printing/choosePrinters";
import { useAtPrintTime } from "./AtPrintTimeProvider";
import { findWeight } from "./scale/weighing";
import { useWeightScale } from "./scale/WeightScaleProvider";
import {
  selectActiveLabel,
  selectAtPrintTimeState,
  selectWeighedInput,
  setInputs,
} from "./state/atPrintTime";
import { createPreviewContext } from "./state/renderContext";

/**
 * The labels with the weight on the scale, also once they have been printed: labels that print by themselves lose it so
 * soon that their preview would always be without.
 */
const useWeighedFlow = () => {
  const flow = useSelector(selectAtPrintTimeState);
  const scale = useWeightScale();
  const input = useSelector(selectWeighedInput);
  const weight =
    input?.weightScaleConfig && input.value === ""
      ? findWeight({ ...scale, hasCleared: true }, input.weightScaleConfig)
      : "";
  return useMemo(
    () => (input && weight ? setInputs(flow, [{ ...input, value: weight }]) : flow),
    [flow, input, weight],
  );
};

/** The labels as they would be printed now. */
export const AtPrintTimePreview = () => {
  const { place: opened, hasLayoutLines, toggleLayoutLines, rasterizer } = useAtPrintTime();
  const { labels, inputs, products, renderContextConfig, printConfig } = useWeighedFlow();
  const renderContext = useMemo(
    () => createPreviewContext({ labels, inputs, products, renderContextConfig }),
    [labels, inputs, products, renderContextConfig],
  );
  // Somebody else may have signed in since the flow was opened, and their name may be on the label.
  const person = useSelector(selectAuthedPerson);
  const place = useMemo(() => ({ ...opened, ...describeWhoPrints(person) }), [opened, person]);
  const labelId = useSelector(selectActiveLabel)?.id;
  const { selectedPrinter } = printConfig;
  const dpi = selectedPrinter && !isCloudPrinter(selectedPrinter) ? selectedPrinter.dpi : undefined;
  return (
    <PrintPreviewContainer
      labels={labels}
      labelId={labelId}
      renderContext={renderContext}
      place={place}
      dpi={dpi ?? undefined}
      rasterizer={rasterizer}
      shouldShowLayoutLines={hasLayoutLines}
      toggleLayoutLines={toggleLayoutLines}
    />
  );
};
