/** A printer as it left the factory, and where it stands. */
export interface PrinterModel {
  readonly name: string;
  readonly serial: string;
  readonly model: string;
  /** Dots per inch. */
  readonly dpi: number;
  /** In the local network. */
  readonly address: string;
  /** Inches. Continuous paper has no height. */
  readonly paper: { readonly width: number; readonly height?: number };
  readonly hasCutter?: boolean;
}

/** What can be wrong with it. */
export interface PrinterCondition {
  readonly labelsLeft: number;
  readonly isLidOpen: boolean;
  readonly isPaused: boolean;
  readonly isRibbonOut: boolean;
  readonly isTooCold: boolean;
  readonly isTooHot: boolean;
  /** Switched off, while old lines still take what is sent. */
  readonly isSilent: boolean;
}

export const HEALTHY: PrinterCondition = {
  labelsLeft: Infinity,
  isLidOpen: false,
  isPaused: false,
  isRibbonOut: false,
  isTooCold: false,
  isTooHot: false,
  isSilent: false,
};
