/*
 * Declares the props that the printer settings share: a tab gets one printer, and the layout
 * around it also gets the list, the open tab and a way to close.
 */
import type { ReactNode } from "react";
import type { CommonPrinterData } from "../../../peripherals/state/commonPrinters";
import type { Tab } from "./paths";

export interface TabProps {
  readonly printer: CommonPrinterData;
}

export interface LayoutProps extends TabProps {
  readonly printers: readonly CommonPrinterData[];
  readonly tab: Tab;
  readonly close: () => void;
  /** The content of the open tab. */
  readonly children: ReactNode;
}
