import type { Store } from "redux";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import { dbManager } from "../../database";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { INTERFACE_TYPES } from "../../peripherals/interfaceTypes";
import { isOff, isSilent, PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import {
  getConfiguredDevicesWithInterface,
  normalizePrinter,
  selectZebraPrinters,
} from "../../peripherals/state/configuredPrinters";
import { selectPrinterDeviceByDeviceId } from "../../peripherals/state/printers";
import { clock } from "../../platform/clock";
import { askPrinter, untilTold } from "../../printing/status/askPrinter";
import { selectDeviceAuthState } from "../../state/auth/deviceAuth";
import { selectIsDeviceOnline } from "../../state/syncInfo";
import { checkIsPrinterReadyToPrint } from "./choosePrinters";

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

/** Waits for printers that were lost with the network, which needs a moment after a device has slept. */
export async function findAgain({
  getState,
  dispatch,
  subscribe,
}: Pick<Store<State>, "getState" | "dispatch" | "subscribe">): Promise<readonly PrinterDevice[]> {
  const lost = selectZebraPrinters(getState());
  if (lost.length === 0 || isAnyConnected(getState())) return lost;
  const isAway = () =>
    !selectIsDeviceOnline(getState()) &&
    getConfiguredDevicesWithInterface(getState(), INTERFACE_TYPES.WIFI).length > 0;
  const ask = () =>
    Promise.all(lost.map((printer) => askPrinter(printer, getState(), dispatch, LONGEST_SEARCH)));
  await untilFound((tell) => {
    const search = async () => {
      await ask();
      if (isAway()) {
        await untilTold(LONGEST_SEARCH, (go) => subscribe(() => isAway() || go()));
        await ask();
      }
      tell();
    };
    void search();
    return subscribe(() => isAnyConnected(getState()) && tell());
  });
  return selectZebraPrinters(getState());
}

/**
 * Asks a printer how it is, unless it takes labels and its line is open. What is known of it may be a minute old: somebody may
 * have put in a new roll since, or switched it off.
 */
export async function findState(
  known: PrinterDevice,
  { getState, dispatch }: Pick<Store<State>, "getState" | "dispatch">,
): Promise<PrinterDevice> {
  if (known.connected.length > 0 && !isSilent(known) && checkIsPrinterReadyToPrint(known)) return known;
  await askPrinter(known, getState(), dispatch);
  const printer = normalizePrinter(selectPrinterDeviceByDeviceId(getState(), known.id) ?? known);
  return printer.connected.length > 0
    ? printer
    : { ...printer, printerStatus: PrinterStatus.CONNECTION_ERROR };
}

/**
 * Gives the printer that is chosen among these, as it is now. If it doesn't answer, all of them are asked before the choice,
 * and offered to people.
 */
export async function findPresent(
  printers: readonly PrinterDevice[],
  choose: (among: readonly PrinterDevice[]) => PrinterDevice | undefined,
  store: Pick<Store<State>, "getState" | "dispatch">,
): Promise<{ readonly printer?: PrinterDevice; readonly offered: readonly PrinterDevice[] }> {
  const known = choose(printers);
  const first = known && (await findState(known, store));
  if (first && !isOff(first)) return { printer: first, offered: [] };
  const offered = await Promise.all(
    printers.map(async (printer) => (printer === known && first) || findState(printer, store)),
  );
  return { printer: choose(offered), offered };
}
