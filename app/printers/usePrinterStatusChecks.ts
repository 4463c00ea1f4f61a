import { useEffect } from "react";
import {
  PrinterStatusStore,
  type StatusCheckIntervals,
  StatusCheckProfile,
} from "../printing/status/printerStatusStore";

/** For somebody who stands before a printer with its lid open, and looks here whether it is content. Milliseconds. */
export const CLOSE_LOOK: StatusCheckIntervals = {
  USB: 2000,
  WiFi: 2000,
  BT: 15_000,
  BLE: 15_000,
  maxAge: 5000,
};

/** While a screen prints or shows printers, they are asked more often how they are. */
export const usePrinterStatusChecks = (
  profile: StatusCheckProfile | StatusCheckIntervals = StatusCheckProfile.LOW,
): void =>
  useEffect(() => {
    // Read here, not while drawing: the screen before this one has left by now, and put back what it had changed.
    const before = PrinterStatusStore.getStatusCheckProfile();
    PrinterStatusStore.setStatusCheckProfile(profile);
    return () => PrinterStatusStore.setStatusCheckProfile(before);
  }, [profile]);
