/*
 * Leads from a request to check a printer's firmware to an update running in the background. The
 * returned function reads the printer from the store, turns away those without Wi-Fi or with the
 * latest version, and then asks for consent. A newer version gets a plain confirmation with a
 * warning, and other results open the update pop-up. Only after consent is the update dispatched
 * and a short notice shown.
 */
import { useDispatch, useStore } from "react-redux";
import { usePromisePortal } from "../components";
import { AlertModal } from "../components/AlertModal";
import { confirm } from "../components/confirm";
import SnackbarManager from "../components/snackbar/SnackbarManager";
import { LATEST_PRINTER_FIRMWARE } from "../core/equipment";
import type { State } from "../core/store/state";
import { t } from "../core/translator";
import { INTERFACE_TYPES } from "../peripherals/interfaceTypes";
import { deviceById } from "../peripherals/state/devices";
import { updatePrinterFirmare } from "../peripherals/state/printers";
import { FirmwareUpdateModal } from "./components/FirmwareUpdateModal";
import { CompareResult, compareFirmwareVersions } from "./firmwareVersions";
import { nameOf } from "./nameOf";

const confirmDowngrade = (): Promise<boolean> =>
  confirm({
    title: t("Firmware Update"),
    text: t(
      "Your printer firmware is newer than the recommended version. You may experience issues with your current version. This update will take approximately 5 minutes to complete. You may use the rest of the app in the meantime. Once you press, “Update” below, the lights on the printer will start to flash orange consecutively. Please do not power off your printer during the firmware update. The process is almost complete when the printer light (far left diamond in square) goes green.  Once that green light turns off and then goes solid green again, the process and the update is complete.",
    ),
    confirmText: t("Update"),
    isHarmless: true,
  });

/** Gives a function that checks the firmware of a printer, by its device id, and offers to update it. */
export const useFirmwareUpdate = (): ((id: string) => Promise<void>) => {
  // The store itself is used so that the printer is read at the moment of the call. A selector
  // would give the state of the last drawing, and would redraw the screen on changes.
  const store = useStore<State>();
  const dispatch = useDispatch();
  const { showPortal, showPortalAsync } = usePromisePortal();
  const tell = (text: string) =>
    showPortal(AlertModal, { title: t("Check for Firmware updates"), text, dismissText: t("Ok") });
  return async (id) => {
    const printer = deviceById(store.getState(), id);
    // An unknown id ends here as well, because the optional chain gives undefined. From here on
    // the printer is certain to exist.
    if (!printer?.interfaces.includes(INTERFACE_TYPES.WIFI))
      return tell(t("Setup the printer on WiFi to update the firmware."));
    // The printer's version is the first argument, so GreaterThan means that it is newer than the
    // recommended one.
    const result = compareFirmwareVersions(printer.firmware, LATEST_PRINTER_FIRMWARE);
    if (result === CompareResult.Equal) return tell(t("Your printer firmware is up to date."));
    // The two dialogs answer in opposite ways: one resolves to true for consent, the other reports
    // a cancellation, which is therefore negated.
    const isWanted =
      result === CompareResult.GreaterThan
        ? await confirmDowngrade()
        : !(await showPortalAsync(FirmwareUpdateModal, { printerId: id })).cancelled;
    if (!isWanted) return;
    // The update is not awaited, so the notice tells of its start, and the returned promise says
    // nothing about its outcome.
    dispatch(updatePrinterFirmare(id, LATEST_PRINTER_FIRMWARE));
    SnackbarManager.show(
      t("%{printerName} is updating in the background. You may continue to use the Kevra app.", {
        printerName: nameOf(printer),
      }),
      { duration: SnackbarManager.SHORT },
    );
  };
};
