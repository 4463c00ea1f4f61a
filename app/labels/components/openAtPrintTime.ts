import { AlertModal } from "../../components/AlertModal";
import type { ShowPortalAsync } from "../../components/portal/host";
import { t } from "../../core/translator";
import type { Label } from "../printing/PrintRequest";

export interface AtPrintTimeProps {
  /** With what it is drawn from. A batch gives all of its labels. */
  readonly label: Label | readonly Label[];
  /** Where it was opened. */
  readonly source?: string;
  readonly isCollated?: boolean | null;
  /** Prints as soon as all is entered. */
  readonly autoPrintOnAptCompleted?: boolean | null;
}

/**
 * The one place that opens the at-print-time flow (`AtPrintTimePortal`), where people enter what labels ask for and how
 * many they need. Until the flow is there, it says that nothing was printed. Ends when it is closed.
 */
export const openAtPrintTime = async (show: ShowPortalAsync, { label }: AtPrintTimeProps): Promise<void> => {
  const [first] = Array.isArray(label) ? (label as readonly Label[]) : [label as Label];
  await show(AlertModal, {
    title: first?.name ?? "",
    text: t("What this label asks for cannot be entered in this version yet. Nothing was printed."),
  });
};
