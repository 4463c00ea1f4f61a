import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import type { CloudPrinter } from "../../peripherals/printers/CloudPrinter";
import type { PrintLabel, PrintObject } from "../../printing/queue/PrintObject";

/** The stock on which a label is printed. */
export interface Media {
  /** The id in the database, as a stock has no global one. */
  readonly id: string;
  readonly name?: string | null;
}

/** A label as screens have it, and with its template for printing. */
export interface Label extends PrintLabel {
  readonly requiresInput?: boolean | null;
  readonly template: PrintLabel["template"] & {
    readonly requiresInput?: boolean | null;
    /** Only a signed-in person may print it. */
    readonly requiresAuth?: boolean | null;
    readonly media?: Media | null;
    readonly backgroundUri?: string;
  };
}

export interface PrintRequest {
  readonly labels: readonly Label[];
  /** Copies of each label. */
  readonly count?: number;
  /** Values that were entered for this print. */
  readonly renderContext?: PrintObject["renderContext"];
  readonly countsAsOnHand?: PrintObject["countsAsOnHand"];
  /** The printer that somebody has chosen, if any. Only the first one counts. */
  readonly selectedPrinter?: readonly (PrinterDevice | CloudPrinter)[];
  /** Called when people were asked for a printer and have chosen this one, which replaces the selected one. */
  readonly onPrinterChosen?: (printerId: string) => void;
  /** Where the print was started, for the log. */
  readonly source?: string;
  /** Several copies are printed as sets of all labels. */
  readonly isCollated?: boolean;
  /** Also draws the outlines of the label's parts. */
  readonly debug?: boolean;
  readonly rasterizer?: string;
}

/** Whether the label asks for something before it is printed. */
export const needsInput = ({
  requiresInput,
  template,
}: Pick<Label, "requiresInput"> & { readonly template?: Pick<Label["template"], "requiresInput"> | null }) =>
  Boolean(requiresInput || template?.requiresInput);
