/*
 * Builds the callbacks that tell people why a print was refused. Windows open through the `show`
 * that is passed in, while the general failure is a snackbar message that needs no window.
 * `assignPrinter` also hands back what its window returned, so that a caller can wait for people's
 * choice and go on with it.
 */
import type { ShowPortalAsync } from "../../components/portal/host";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { t } from "../../core/translator";
import { explainNoPaperSize } from "../utilityLabels/ensurePaperSize";
import type { Refusals } from "./localPrint";

export const tellNothingPrinted = (): void =>
  SnackbarManager.show(t("Something went wrong. Nothing was printed."));

/**
 * The windows that say why nothing is printed, and what to do. Their code loads when it is needed, as most people never
 * see them.
 */
export const explainRefusals = (show: ShowPortalAsync, isStatusShownElsewhere: boolean): Refusals => ({
  async noPrintersConnected() {
    const { NoPrintersConnectedModal } =
      await import("../../printers/components/printFlow/NoPrintersConnectedModal");
    await show(NoPrintersConnectedModal);
  },
  async noPrinterForLabelSize(labelSize) {
    const { NoPrinterForLabelSizeModal } =
      await import("../../printers/components/printFlow/NoPrinterForLabelSizeModal");
    await show(NoPrinterForLabelSizeModal, { labelSize });
  },
  noPaperSize: () => explainNoPaperSize(show),
  async assignPrinter(labels) {
    const { AssignPrinterModal } = await import("../../printers/components/printFlow/AssignPrinterModal");
    const { data } = await show(AssignPrinterModal, labels);
    return data;
  },
  async printerNotReady(printerStatus, printer, labels) {
    // Returns before the import, so where the status is shown elsewhere people don't get it twice,
    // and the code that explains it isn't loaded.
    if (isStatusShownElsewhere) return;
    const { explainPrinterStatus } = await import("../../printers/explainPrinterStatus");
    await explainPrinterStatus(show, printerStatus, printer, labels);
  },
  failed: tellNothingPrinted,
});
