import { usePromisePortal } from "../../../components";
import { openOrTell } from "../../../components/openOrTell";

/** Opens the print queue: labels that wait, and those that have failed. */
export const useOpenPrintQueue = () => {
  const { showPortal } = usePromisePortal();
  return (showPrintTimes = false): void =>
    void openOrTell(async () => {
      const { PrintQueueDrawer } = await import("../../../printers/components/printQueue/PrintQueueDrawer");
      showPortal(PrintQueueDrawer, { showPrintTimes });
    });
};
