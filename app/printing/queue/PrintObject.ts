import type { LogFields } from "../../core/logging";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import type { InterfaceType } from "../../peripherals/interfaceTypes";

/** Inches. */
export interface PrintMargin {
  readonly top?: number | null;
  readonly left?: number | null;
}

/** A label as whoever prints it has prepared it. */
export interface PrintLabel {
  /** Global, as that of the template. */
  readonly id: string;
  readonly name: string;
  readonly template: {
    readonly id: string;
    /** Inches. Continuous stock has no height. */
    readonly width: number;
    readonly height?: number | null;
    readonly data?: unknown;
    readonly templateVars?: unknown;
    readonly printMargin?: PrintMargin | null;
  };
  readonly templateVars?: unknown;
  /** Whether its print is told to the company: not for the labels that every location has. */
  readonly logLabel?: boolean;
}

/** One label of a job, on its way to one printer. */
export interface LabelJob {
  readonly label: PrintLabel;
  /** As it was when the job was made. */
  readonly printer: PrinterDevice;
  readonly printerId?: string;
  /** Dots per inch. */
  readonly dpi?: number | null;
  readonly rasterizer?: string;
  readonly transpose?: boolean;
  readonly debug?: boolean;

  // Once it has been rendered.

  /** Base64. */
  readonly png?: string;
  /** Inches. */
  readonly size?: { readonly width: number; readonly height?: number | null };
  readonly printMargin?: PrintMargin | null;
  /** Without it: one, since collated copies go one by one. */
  readonly numberToPrint?: number;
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

/** One print job, from its submission to its end. */
export interface PrintObject {
  readonly id: string;
  readonly numberToPrint: number;
  /** Copies come as sets: every label once, then again. */
  readonly isCollated?: boolean;
  readonly jobs: readonly LabelJob[];
  readonly labels: readonly PrintLabel[];
  /** What was entered or chosen for this print. */
  readonly renderContext?: unknown;
  /** As in the database. */
  readonly personId?: string | null;
  readonly location: { readonly location: { readonly id: string }; readonly employeeId?: string | null };
  readonly sourceDeviceId?: string | null;
  readonly printer: PrinterDevice;
  /** Not for jobs that nobody times. */
  readonly profiler?: PrintProfiler;
  readonly log: (name: string, fields?: LogFields) => unknown;
  /** Ready text for the printer, in place of the labels' pictures. */
  readonly message?: string;
  /** What carried the last label. */
  readonly iface?: InterfaceType;
}
