import { useEffect } from "react";
import {
  PrinterStatusStore,
  type StatusCheckIntervals,
  StatusCheckProfile,
} from "../printing/status/printerStatusStore";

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
