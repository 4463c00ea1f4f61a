import { usePromisePortal } from "../components";
import { openOrTell } from "../components/openOrTell";
import { useIsOnlyPopup } from "../components/portal/PromisePortal";
import { useHistory } from "../router";

/**
 * Leads from a pop-up to a page about printers. Behind a label that somebody is filling in nobody would see it: there the
 * printer settings stand above the label, which is still there afterwards.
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
