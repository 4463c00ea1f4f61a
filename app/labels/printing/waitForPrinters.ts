import type { Store } from "redux";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import { dbManager } from "../../database";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { normalizePrinter, selectZebraPrinters } from "../../peripherals/state/configuredPrinters";
import { selectPrinterDeviceByDeviceId } from "../../peripherals/state/printers";
import { clock } from "../../platform/clock";
import { askPrinter, untilTold } from "../../printing/status/askPrinter";
import { selectDeviceAuthState } from "../../state/auth/deviceAuth";

/** Milliseconds in which a printer is found that is switched on. */
const LONGEST_SEARCH = 8000;
const LONGEST_SILENCE = 1000;

/** Tells people what they wait for, if that takes long. */
const untilFound = async (subscribe: (tell: () => void) => () => void): Promise<void> => {
  const notice = clock.setTimeout(
    () => SnackbarManager.show(t("Looking for the printers...")),
    LONGEST_SILENCE,
  );
  await untilTold(LONGEST_SEARCH, subscribe);
  clock.clearTimeout(notice);
};

const isAnyConnected = (state: State): boolean =>
  selectZebraPrinters(state).some(({ connected }) => connected.length > 0);

const isSearchOver = (state: State): boolean => state.printers.lastStatusCheck > 0 || isAnyConnected(state);

/**
 * Waits for the search after the start, so that nobody is told that there is no printer when it just isn't found yet.
 */
export async function untilPrintersAreFound({
  getState,
  subscribe,
}: Pick<Store<State>, "getState" | "subscribe">): Promise<void> {
  if (isSearchOver(getState())) return;
  const { deviceId } = selectDeviceAuthState(getState());
  const printers = dbManager.connections.read.getRepository("Printer");
  if ((await printers.getDeviceManagerPrinters(deviceId ?? "")).length === 0) return;
  await untilFound((tell) => subscribe(() => isSearchOver(getState()) && tell()));
}

/** Asks a printer for its present status. Somebody may have just put in a new roll. */
export async function askAgain(
  printer: PrinterDevice,
  store: Pick<Store<State>, "getState" | "dispatch">,
): Promise<PrinterDevice> {
  await askPrinter(printer, store.getState(), store.dispatch);
  return normalizePrinter(selectPrinterDeviceByDeviceId(store.getState(), printer.id) ?? printer);
}

/** Waits for printers that were lost with the network: it can be back before they are asked the next time. */
export async function findAgain(
  store: Pick<Store<State>, "getState" | "dispatch" | "subscribe">,
): Promise<readonly PrinterDevice[]> {
  const { getState, subscribe } = store;
  const lost = selectZebraPrinters(getState());
  if (lost.length > 0 && !isAnyConnected(getState()))
    await untilFound((tell) => {
      void Promise.all(
        lost.map((printer) => askPrinter(printer, getState(), store.dispatch, LONGEST_SEARCH)),
      ).then(tell);
      return subscribe(() => isAnyConnected(getState()) && tell());
    });
  return selectZebraPrinters(getState());
}
