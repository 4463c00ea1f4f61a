import { useStore } from "react-redux";
import { usePromisePortal } from "../components";
import { openOrTell } from "../components/openOrTell";
import type { State } from "../core/store/state";
import { allPrintersSelector } from "../peripherals/state/commonPrinters";
import { useHistory } from "../router";
import { isFeatureEnabled } from "../state/featureToggles";
import { getTabPath } from "./components/settings/paths";
import { ROUTES } from "./routes";

const hasNewSettings = isFeatureEnabled("SHOW_OLD_PRINTER_SETTINGS", "SHOW_OLD_PRINTER_SETTINGS_OVERRIDE");

/**
 * Leads to the settings of the printer with that device id, or of the first one. Where there are none yet, it is the page on
 * which they are added. Ends when nothing stands above the screen any more.
 */
export const useOpenPrinterSettings = (): ((printerId?: string) => Promise<void>) => {
  const store = useStore<State>();
  const { showPortalAsync } = usePromisePortal();
  const history = useHistory();
  return async (printerId) => {
    const state = store.getState();
    if (!hasNewSettings(state) || allPrintersSelector(state).length === 0) return history.push(ROUTES.ROOT);
    await openOrTell(async () => {
      const { PrinterSettingsModal } = await import("./components/settings/PrinterSettingsModal");
      await showPortalAsync(PrinterSettingsModal, { initialPath: printerId && getTabPath(printerId) });
    });
  };
};
