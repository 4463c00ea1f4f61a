import { useMemo, useSyncExternalStore } from "react";
import { PrinterStatusStore } from "../printing/status/printerStatusStore";

/**
 * The results of a printer's status checks in this run, which follow new ones. Undefined if the printer was not asked
 * yet.
 */
export const usePrinterStatusCheckData = (serial: string) => {
  const { subscribe, get } = useMemo(() => PrinterStatusStore.getObservable(serial), [serial]);
  return useSyncExternalStore(subscribe, get);
};
