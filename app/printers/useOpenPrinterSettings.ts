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
 * Gives a function that opens the settings of a printer, by its device id, or of the first one. If there is none yet,
 * people add one. The promise resolves when the settings are closed.
 */
export const useOpenPrinterSettings = (): ((printerId?: string) => Promise<void>) => {
  const store = useStore<State>();
  const { showPortalAsync } = usePromisePortal();
  const history = useHistory();
  return async (printerId) => {
    const state = store.getState();
    if (!hasNewSettings(state)) return history.unsaved.leave(() => history.push(ROUTES.ROOT));
    const isPrinterThere = allPrintersSelector(state).some(({ id }) => id === printerId);
    await openOrTell(async () => {
      const { showPrinterSettings } = await import("./components/settings/PrinterSettingsModal");
      const path = isPrinterThere && printerId ? getTabPath(printerId) : undefined;
      await showPrinterSettings(showPortalAsync, path);
    });
  };
};
