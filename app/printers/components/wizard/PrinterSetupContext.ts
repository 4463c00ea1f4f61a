import { createContext, useContext } from "react";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";

/** What people have entered so far. It survives moves between the steps, and is gone when the wizard ends. */
export interface PrinterSetup {
  /** As it was when it was chosen. */
  readonly selectedPrinter?: PrinterDevice;
  /** The title of the way on which this device is to reach it. */
  readonly way?: string;
  /** Other devices can't print over this one's Bluetooth. */
  readonly isShared: boolean;
  readonly wifiName: string;
  readonly wifiPassword: string;
  readonly wifiError?: string;
  readonly bluetoothError?: string;
  /** Where somebody says that a printer is. */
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
