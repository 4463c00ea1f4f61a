import { usePromisePortal } from "../components";
import { openOrTell } from "../components/openOrTell";
import { useIsOnlyPopup } from "../components/portal/PromisePortal";
import { useHistory } from "../router";

/**
 * Gives a function that leads from a pop-up to a page about printers. While somebody is filling in a label, that page
 * would be hidden behind it, so the printer settings open above the label instead.
 */
export const useLeaveForPrinters = (): ((page: string, settingsPath?: string) => void) => {
  const history = useHistory();
  const { showPortalAsync } = usePromisePortal();
  const isOnlyPopup = useIsOnlyPopup();
  return (page, settingsPath) => {
    if (isOnlyPopup()) return history.unsaved.leave(() => history.push(page));
    void openOrTell(async () => {
      const { showPrinterSettings } = await import("./components/settings/PrinterSettingsModal");
      await showPrinterSettings(showPortalAsync, settingsPath);
    });
  };
};
