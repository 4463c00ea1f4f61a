import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import type { CloudPrinter } from "../../peripherals/printers/CloudPrinter";
import type { PrintLabel, PrintObject } from "../../printing/queue/PrintObject";

/** What a label is printed on. */
export interface Media {
  /** As in the database: a stock has no global one. */
  readonly id: string;
  readonly name?: string | null;
}

/** A label as screens have it, and as it is printed once its template was read anew. */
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
  /** What was entered for this print. */
  readonly renderContext?: PrintObject["renderContext"];
  /** The printer that somebody chose, if any: the first of the list. */
  readonly selectedPrinter?: readonly (PrinterDevice | CloudPrinter)[];
  /** Where the print started, for the log. */
  readonly source?: string;
  /** Copies come as sets. */
  readonly isCollated?: boolean;
  /** Draws the outlines of the label's parts too. */
  readonly debug?: boolean;
  readonly rasterizer?: string;
}

/** The label asks for something first. */
export const needsInput = ({
  requiresInput,
  template,
}: Pick<Label, "requiresInput"> & { readonly template?: Pick<Label["template"], "requiresInput"> | null }) =>
  Boolean(requiresInput || template?.requiresInput);
