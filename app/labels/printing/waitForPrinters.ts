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

/** Milliseconds in which a printer that is switched on is found. */
const LONGEST_SEARCH = 8000;
const LONGEST_SILENCE = 1000;

/** Whoever waits for long is told what for. */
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

/** Whoever prints right after the start must not be told that there is no printer. */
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

/** The printer as it is now. Whoever has just put in a new roll must not be told that there are no labels. */
export async function askAgain(
  printer: PrinterDevice,
  store: Pick<Store<State>, "getState" | "dispatch">,
): Promise<PrinterDevice> {
  await askPrinter(printer, store.getState(), store.dispatch);
  return normalizePrinter(selectPrinterDeviceByDeviceId(store.getState(), printer.id) ?? printer);
}

/** The printers as they are now. All of them are lost with the network, and are there again before they are asked next. */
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
