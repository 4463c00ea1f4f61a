import type { LogFields } from "../../core/logging";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import type { InterfaceType } from "../../peripherals/interfaceTypes";
import type { PrintPlace } from "../../rendering/document/template";
import type { RenderContext } from "../../rendering/values/RenderContext";

/** A label that is ready to be put into a print job. */
export interface PrintLabel {
  /** A global id, like those of the template and the product. */
  readonly id: string;
  readonly name: string;
  readonly template: {
    readonly id: string;
    /** Inches. Continuous stock has no height. */
    readonly width: number;
    readonly height?: number | null;
    readonly data?: unknown;
    readonly templateVars?: unknown;
    /** Inches. */
    readonly printMargin?: { readonly top?: number | null; readonly left?: number | null } | null;
    /** The stock that it asks for. Its id is the one in the database. */
    readonly media?: { readonly id: string } | null;
  };
  readonly templateVars?: unknown;
  readonly product?: { readonly id: string; readonly name?: string | null } | null;
}

/** One label of a job, on its way to one printer. */
export interface LabelJob {
  /** `logLabel` says whether its print is told to the company: not for the labels that every location has. */
  readonly label: PrintLabel & { readonly logLabel?: boolean };
  /** The printer as it was when the job was made. */
  readonly printer: PrinterDevice;
  readonly printerId?: string;
  /** Dots per inch. */
  readonly dpi?: number | null;
  readonly rasterizer?: string;
  readonly transpose?: boolean;
  readonly debug?: boolean;
  /** What it said when the job was made. See `readVersions`. */
  readonly version?: string;
}

/** When each stage of a job happened, in milliseconds since 1970. */
export interface PrintProfiler {
  readonly start?: number;
  readonly fetchProductData?: number;
  readonly inkvelStart?: number;
  readonly inkvelEnd?: number;
  /** Milliseconds of each stage of the renderer. */
  readonly inkvelBreakdown?: Readonly<Record<string, number>>;
  readonly statusCheckStart?: number;
  readonly statusCheckEnd?: number;
  readonly transferStart?: number;
  readonly transferEnd?: number;
  readonly interfaces?: InterfaceType;
  readonly end?: number;
}

export type JobLog = (name: string, fields?: LogFields) => unknown;

/** One print job, from its submission to its end. */
export interface PrintObject {
  readonly id: string;
  /** When somebody asked for it, in unix seconds. Its dates count from then, however late it comes out. */
  readonly requestTime?: number;
  readonly numberToPrint: number;
  /** Several copies are printed as sets of all labels. */
  readonly isCollated?: boolean;
  readonly jobs: readonly LabelJob[];
  readonly labels: readonly PrintLabel[];
  /** What was entered or chosen for this print. */
  readonly renderContext?: RenderContext;
  /** Whether the labels stand for food that is on hand once a printer has them. */
  readonly countsAsOnHand?: boolean;
  /** The id in the database, not the global one. */
  readonly personId?: string | null;
  readonly location: PrintPlace;
  readonly sourceDeviceId?: string | null;
  /** The printer that is named for the job as a whole. */
  readonly printer: PrinterDevice;
  /** Missing for jobs whose times aren't measured. */
  readonly profiler?: PrintProfiler;
  readonly log: JobLog;
  /** Complete commands for the printer, in place of the labels' pictures. */
  readonly message?: string;
}
