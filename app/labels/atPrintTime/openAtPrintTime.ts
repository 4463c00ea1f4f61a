import type { ShowPortalAsync } from "../../components/portal/host";
import { openOnce } from "../components/openOnce";
import type { Label, PrintRequest } from "../printing/PrintRequest";
import { ensurePaperSize } from "../utilityLabels/ensurePaperSize";

interface AtPrintTimeProps extends Pick<PrintRequest, "countsAsOnHand"> {
  /** One label, or all of a batch. Each needs its template and settings. */
  readonly label: Label | readonly Label[];
  readonly isCollated?: boolean | null;
  /** Prints as soon as everything is entered. */
  readonly autoPrintOnAptCompleted?: boolean | null;
  /** The number of copies to begin with. */
  readonly quantity?: number;
}

/**
 * Opens the at-print-time flow, where people enter what labels ask for and how many they need. Nothing else opens it.
 * The promise resolves when it is closed.
 */
export const openAtPrintTime = (
  show: ShowPortalAsync,
  { label, isCollated, autoPrintOnAptCompleted, quantity, countsAsOnHand }: AtPrintTimeProps,
): Promise<void> =>
  openOnce(show, async () => {
    const labels = Array.isArray(label) ? (label as readonly Label[]) : [label as Label];
    if (!(await ensurePaperSize(labels, show))) return;
    const [{ AtPrintTimePortal }, { prepareFlow }] = await Promise.all([
      import("./AtPrintTimePortal"),
      import("./prepareFlow"),
    ]);
    const start = await prepareFlow(labels, { autoPrint: Boolean(autoPrintOnAptCompleted), quantity });
    await show(AtPrintTimePortal, { start, isCollated: isCollated ?? false, countsAsOnHand });
  });
