/*
 * Decides what a press on a label leads to. The details are fetched first, and the fetched label
 * then picks one way: the form for its input, the window for custom labels, the window for dates,
 * the form after a long press, or plain printing of one. The order matters, as a label that needs
 * input never gets to the later ways. Callers get no promise, because a failure on any way ends in
 * `tellFailedPress`.
 */
import { usePromisePortal } from "../../../components";
import { useStable } from "../../../components/useStable";
import { CUSTOM_LABEL_ID, DATE_UTILITY_ID } from "../../../core/equipment";
import { openAtPrintTime } from "../../atPrintTime/openAtPrintTime";
import type { LabelKey } from "../../printing/fetchLabelDetails";
import { useLabelPrinting } from "../../printing/LabelPrintingProvider";
import { needsInput } from "../../printing/PrintRequest";
import { ensurePaperSize } from "../../utilityLabels/ensurePaperSize";
import { openOnce } from "../openOnce";
import { tellFailedPress } from "./tellFailedPress";

interface Pressed extends LabelKey {
  readonly autoPrintOnAptCompleted?: boolean | null;
}

/** What a press on a label does: it prints one, or first asks for what the label needs. */
export const usePressLabel = (source?: string) => {
  const { fetchLabelDetails, authenticateLabelAction, printLabels } = useLabelPrinting();
  const { showPortalAsync } = usePromisePortal();

  const press = async (pressed: Pressed, isLongPress: boolean): Promise<void> => {
    // The choices below read this label and not the pressed one, of which only
    // `autoPrintOnAptCompleted` is used further.
    const label = await fetchLabelDetails(pressed);
    const { autoPrintOnAptCompleted } = pressed;
    const ask = async () => {
      // Comes before the form, so a refusal here rejects and the form does not open.
      await authenticateLabelAction(label);
      await openAtPrintTime(showPortalAsync, { label, autoPrintOnAptCompleted });
    };
    // Such a label is never printed without its input, also when opening the form fails.
    if (needsInput(label)) return ask();
    const print = () => printLabels({ labels: [label], count: 1, source });

    if (label.id === CUSTOM_LABEL_ID)
      await openOnce(showPortalAsync, async () => {
        // Runs within `openOnce`, so a second tap during this check opens nothing either.
        // Returning here ends the callback and frees the place for the next press.
        if (!(await ensurePaperSize([label], showPortalAsync))) return;
        // Loaded when first needed. If loading fails, the promise rejects and people are told that
        // nothing was printed.
        const { CustomLabelModal } = await import("../../utilityLabels/CustomLabelModal");
        await showPortalAsync(CustomLabelModal, { label, printLabels });
      });
    else if (label.id === DATE_UTILITY_ID)
      await openOnce(showPortalAsync, async () => {
        // The same guard as for custom labels: without the right paper size the window stays
        // closed.
        if (!(await ensurePaperSize([label], showPortalAsync))) return;
        const { DateLabelModal } = await import("../../utilityLabels/DateLabelModal");
        await showPortalAsync(DateLabelModal, { printLabels });
      });
    else if (isLongPress) await ask().catch(print);
    else await print();
  };

  // Starts the work without waiting for it. The `catch` keeps a rejection from going unhandled,
  // and a `LoginRefused` ends there without a message.
  return useStable((label: Pressed, isLongPress: boolean) => {
    press(label, isLongPress).catch(tellFailedPress("LABEL_NOT_OPENED"));
  });
};
