import { usePromisePortal } from "../../../components";
import { openOrTell } from "../../../components/openOrTell";

/** Shows what waits at the printers, and what has failed. */
export const useOpenPrintQueue = () => {
  const { showPortal } = usePromisePortal();
  return (showPrintTimes = false): void =>
    void openOrTell(async () => {
      const { PrintQueueDrawer } = await import("../../../printers/components/printQueue/PrintQueueDrawer");
      showPortal(PrintQueueDrawer, { showPrintTimes });
    });
};
