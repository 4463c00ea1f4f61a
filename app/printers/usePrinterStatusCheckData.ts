import { useMemo, useSyncExternalStore } from "react";
import { PrinterStatusStore } from "../printing/status/printerStatusStore";

/** What a printer has said of itself in this run, as it goes on. Nothing of one that has not been asked. */
export const usePrinterStatusCheckData = (serial: string) => {
  const { subscribe, get } = useMemo(() => PrinterStatusStore.getObservable(serial), [serial]);
  return useSyncExternalStore(subscribe, get);
};
