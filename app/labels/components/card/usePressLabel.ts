import { useStore } from "react-redux";
import { usePromisePortal } from "../../../components";
import { useStable } from "../../../components/useStable";
import { CUSTOM_LABEL_ID, DATE_UTILITY_ID } from "../../../core/equipment";
import { logLabels } from "../../../core/logging";
import type { State } from "../../../core/store/state";
import { parseLabelSize } from "../../../peripherals/printers/labelSize";
import { selectUtilityLabelSize } from "../../../peripherals/state/printers";
import { openAtPrintTime } from "../../atPrintTime/openAtPrintTime";
import type { LabelKey } from "../../printing/fetchLabelDetails";
import { useLabelPrinting } from "../../printing/LabelPrintingProvider";
import { type Label, needsInput } from "../../printing/PrintRequest";
import { fitToPaper } from "../../utilityLabels/fitToPaper";
import { openOnce } from "../openOnce";

interface Pressed extends LabelKey {
  readonly autoPrintOnAptCompleted?: boolean | null;
}

/** What a press on a label does: it prints one, or first asks for what the label needs. */
export const usePressLabel = (source?: string) => {
  const { fetchLabelDetails, authenticateLabelAction, printLabels } = useLabelPrinting();
  const { showPortalAsync } = usePromisePortal();
  const store = useStore<State>();

  const press = async (pressed: Pressed, isLongPress: boolean): Promise<void> => {
    const label = await fetchLabelDetails(pressed);
    const { autoPrintOnAptCompleted } = pressed;
    const ask = async (asked: Label) => {
      await authenticateLabelAction(asked);
      await openAtPrintTime(showPortalAsync, { label: asked, autoPrintOnAptCompleted });
    };
    const takesSizeOfPaper = label.template.width < 0;
    const paper = parseLabelSize(selectUtilityLabelSize(store.getState()));
    if (takesSizeOfPaper && !paper)
      return openOnce(showPortalAsync, async () => {
        const { NoUtilityLabelSize } = await import("../../utilityLabels/NoUtilityLabelSize");
        await showPortalAsync(NoUtilityLabelSize);
      });
    const sized = takesSizeOfPaper && paper ? fitToPaper(label, paper) : label;
    // Without what it asks for it is not printed, whatever goes wrong.
    if (needsInput(label)) return ask(sized);
    const print = () => printLabels({ labels: [label], count: 1, source });

    if (label.id === CUSTOM_LABEL_ID)
      await openOnce(showPortalAsync, async () => {
        const { CustomLabelModal } = await import("../../utilityLabels/CustomLabelModal");
        await showPortalAsync(CustomLabelModal, { label, printLabels });
      });
    else if (label.id === DATE_UTILITY_ID)
      await openOnce(showPortalAsync, async () => {
        const { DateLabelModal } = await import("../../utilityLabels/DateLabelModal");
        await showPortalAsync(DateLabelModal, { printLabels });
      });
    else if (isLongPress) await ask(sized).catch(print);
    else await print();
  };

  return useStable((label: Pressed, isLongPress: boolean) => {
    press(label, isLongPress).catch((error: unknown) => logLabels.error("LABEL_NOT_OPENED", error));
  });
};
