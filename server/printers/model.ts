/** A printer with its factory settings and its place in the network. */
export interface PrinterModel {
  readonly name: string;
  readonly serial: string;
  readonly model: string;
  /** Dots per inch. */
  readonly dpi: number;
  /** The address in the local network. */
  readonly address: string;
  /** In inches. Continuous paper has no height. */
  readonly paper: { readonly width: number; readonly height?: number };
  readonly hasCutter?: boolean;
}

/** What people can do to a printer to see how things go wrong. */
export interface PrinterCondition {
  readonly labelsLeft: number;
  readonly isLidOpen: boolean;
  readonly isPaused: boolean;
  readonly isRibbonOut: boolean;
  readonly isTooCold: boolean;
  readonly isTooHot: boolean;
  /** The printer is switched off, while old lines still take what is sent. */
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
