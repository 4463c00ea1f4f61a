import type { InterfaceKey } from "../interfaceTypes";
import type { PrinterStatus } from "./PrinterStatus";

export const LabelOrientation = { Normal: "Normal", Inverted: "Inverted" } as const;
export type LabelOrientation = keyof typeof LabelOrientation;

/** The settings of a printer. */
interface PrinterConfiguration {
  readonly labelSize?: string | null;
  /** Whether all devices of the location can print on it. */
  readonly isShared?: boolean;
  /** Dots. */
  readonly labelHorizontalOffset?: number | null;
  readonly labelVerticalOffset?: number | null;
  readonly labelOrientation?: string | null;
  readonly darkness?: number | null;
  readonly speed?: number | null;
  readonly port?: number | string | null;
  readonly printOrder?: number | null;
  /** How labels are told apart on their roll. */
  readonly separation?: string | null;
  /** The id of its stock in `LabelMedia`. */
  readonly mediaProfile?: string | null;
  readonly cutterInstalled?: boolean;
  readonly skipFirmwareUpdate?: boolean;
  readonly firmwareUpdateTarget?: string | null;
  /** Unix seconds. */
  readonly firmwareUpdateStarted?: number | null;
}

/** Fields that only printers have, beside those of all devices. */
export interface PrinterFields {
  /** Somebody has set it up for this device. */
  readonly configuredPrinter?: boolean;
  /** Its row in `Printer`. */
  readonly databaseId?: string;
  /** The name that people gave it. */
  readonly printerName?: string | null;
  /** Unix seconds. */
  readonly createTime?: number | null;
  /** Inches: "2x1", or "2" for continuous stock. */
  readonly labelSize?: string | null;
  /** Dots per inch. */
  readonly dpi?: number | null;
  /** The default printer of its label size. */
  readonly isDefault?: boolean;
  /** The interfaces that people chose when they set it up. */
  readonly configuredInterfaces?: readonly InterfaceKey[];
  readonly printerStatus?: PrinterStatus;
  /** The ids of those that print in its place until it answers again, the last choice first. */
  readonly standIns?: readonly string[];
  /** Unix seconds. */
  readonly lastSuccessfulPrint?: number | null;
  /** Milliseconds, unlike the last success. */
  readonly lastFailedPrint?: number | null;
  /** Unix seconds. */
  readonly lastStatusCheckTimestamp?: number | null;
  /** Unix seconds. */
  readonly fwCheckTime?: number | null;
  readonly configuration?: PrinterConfiguration;
}
