import type { PrinterStatus } from "./PrinterStatus";

/** A printer of another device of the location, as the server tells of it. */
export interface CloudPrinter {
  /** Global. */
  readonly id: string;
  readonly name?: string | null;
  readonly serial?: string | null;
  readonly manufacturer?: string | null;
  readonly model?: string | null;
  readonly firmware?: string | null;
  readonly labelSize?: string | null;
  readonly labelOrientation?: string | null;
  readonly labelHorizontalOffset?: number | null;
  readonly labelVerticalOffset?: number | null;
  readonly lastKnownStatus?: PrinterStatus | null;
  /** Unix seconds. */
  readonly lastStatusCheckTimestamp?: number | null;
  /** The device to which the printer belongs. */
  readonly device?: { readonly id: string; readonly name?: string | null } | null;
}
