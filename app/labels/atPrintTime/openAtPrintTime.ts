import type { ShowPortalAsync } from "../../components/portal/host";
import { openOnce } from "../components/openOnce";
import type { Label } from "../printing/PrintRequest";
import { ensurePaperSize } from "../utilityLabels/ensurePaperSize";

interface AtPrintTimeProps {
  /** With what it is drawn from. A batch gives all of its labels. */
  readonly label: Label | readonly Label[];
  readonly isCollated?: boolean | null;
  /** Prints as soon as all is entered. */
  readonly autoPrintOnAptCompleted?: boolean | null;
  /** How many copies to begin with. */
  readonly quantity?: number;
  /** Hears of each print how many copies it had. */
  readonly onPrinted?: (copies: number) => void;
}

/**
 * The one place that opens the at-print-time flow, where people enter what labels ask for and how many they need. Ends when it
 * is closed.
 */
export const openAtPrintTime = (
  show: ShowPortalAsync,
  { label, isCollated, autoPrintOnAptCompleted, quantity, onPrinted }: AtPrintTimeProps,
): Promise<void> =>
  openOnce(show, async () => {
    const labels = Array.isArray(label) ? (label as readonly Label[]) : [label as Label];
    if (!(await ensurePaperSize(labels, show))) return;
    const [{ AtPrintTimePortal }, { prepareFlow }] = await Promise.all([
      import("./AtPrintTimePortal"),
      import("./prepareFlow"),
    ]);
    const start = await prepareFlow(labels, { autoPrint: Boolean(autoPrintOnAptCompleted), quantity });
    await show(AtPrintTimePortal, { start, isCollated: isCollated ?? false, onPrinted });
  });
