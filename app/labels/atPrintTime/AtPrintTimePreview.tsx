import { useMemo } from "react";
import { useSelector } from "react-redux";
import { describeWhoPrints } from "../../printing/queue/getPrintObject";
import { selectAuthedPerson } from "../../state/auth/personAuth";
import { PrintPreviewContainer } from "../preview/PrintPreviewContainer";
import { isCloudPrinter } from "../printing/choosePrinters";
import { useAtPrintTime } from "./AtPrintTimeProvider";
import { selectActiveLabel, selectAtPrintTimeState } from "./state/atPrintTime";
import { createPreviewContext } from "./state/renderContext";

/** The labels as they would be printed now. */
export const AtPrintTimePreview = () => {
  const { place: opened, hasLayoutLines, toggleLayoutLines, rasterizer } = useAtPrintTime();
  const { labels, inputs, renderContextConfig, printConfig } = useSelector(selectAtPrintTimeState);
  const renderContext = useMemo(
    () => createPreviewContext({ labels, inputs, renderContextConfig }),
    [labels, inputs, renderContextConfig],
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
