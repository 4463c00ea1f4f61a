import { createContext, useContext } from "react";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";

/** The entries of all steps. They are kept until the wizard ends. */
export interface PrinterSetup {
  /** The chosen printer, as it was at that time. */
  readonly selectedPrinter?: PrinterDevice;
  /** The name of the chosen connection. */
  readonly way?: string;
  /** Other devices can't print over this one's Bluetooth. */
  readonly isShared: boolean;
  readonly wifiName: string;
  readonly wifiPassword: string;
  readonly wifiError?: string;
  readonly bluetoothError?: string;
  /** The typed address of a printer. */
  readonly ipAddress: string;
  readonly port: string;
  readonly customSize: string;
}

export const EMPTY_SETUP: PrinterSetup = {
  isShared: true,
  wifiName: "",
  wifiPassword: "",
  ipAddress: "",
  port: "",
  customSize: "",
};

interface Wizard {
  readonly setup: PrinterSetup;
  readonly change: (changes: Partial<PrinterSetup>) => void;
  /** Ends the wizard. */
  readonly close: () => void;
}

export const PrinterSetupContext = createContext<Wizard | null>(null);

export const usePrinterSetupWizard = (): Wizard => {
  const wizard = useContext(PrinterSetupContext);
  if (!wizard) throw new Error("This is a step of the wizard that adds a printer.");
  return wizard;
};
