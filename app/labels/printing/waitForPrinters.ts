import type { Store } from "redux";
import type { State } from "../../core/store/state";
import { dbManager } from "../../database";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { normalizePrinter, selectZebraPrinters } from "../../peripherals/state/configuredPrinters";
import { selectPrinterDeviceByDeviceId, synchronizePrinterStatus } from "../../peripherals/state/printers";
import { clock } from "../../platform/clock";
import { PrinterStatusStore } from "../../printing/status/printerStatusStore";
import { selectDeviceAuthState } from "../../state/auth/deviceAuth";

/** Milliseconds in which a printer that is switched on is found. */
const LONGEST_SEARCH = 8000;
/** Milliseconds in which one that was found says how it is. */
const LONGEST_ANSWER = 2000;

const untilTold = (longest: number, subscribe: (tell: () => void) => () => void): Promise<void> =>
  new Promise((resolve) => {
    const end = () => {
      stop();
      clock.clearTimeout(timer);
      resolve();
    };
    const timer = clock.setTimeout(end, longest);
    const stop = subscribe(end);
  });

const isSearchOver = (state: State): boolean =>
  state.printers.lastStatusCheck > 0 ||
  selectZebraPrinters(state).some(({ connected }) => connected.length > 0);

/** Whoever prints right after the start must not be told that there is no printer. */
export async function untilPrintersAreFound({
  getState,
  subscribe,
}: Pick<Store<State>, "getState" | "subscribe">): Promise<void> {
  if (isSearchOver(getState())) return;
  const { deviceId } = selectDeviceAuthState(getState());
  const printers = dbManager.connections.read.getRepository("Printer");
  if ((await printers.getDeviceManagerPrinters(deviceId ?? "")).length === 0) return;
  await untilTold(LONGEST_SEARCH, (tell) => subscribe(() => isSearchOver(getState()) && tell()));
}

/** The printer as it is now. Whoever has just put in a new roll must not be told that there are no labels. */
export async function askAgain(
  printer: PrinterDevice,
  { getState, dispatch }: Pick<Store<State>, "getState" | "dispatch">,
): Promise<PrinterDevice> {
  const status = PrinterStatusStore.getObservable(printer.serial ?? "");
  const answer = untilTold(LONGEST_ANSWER, (tell) => status.subscribe(tell));
  dispatch(synchronizePrinterStatus(printer.id));
  await answer;
  return normalizePrinter(selectPrinterDeviceByDeviceId(getState(), printer.id) ?? printer);
}
