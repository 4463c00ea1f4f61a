import type { Action } from "redux";
import type { State } from "../../core/store/state";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { synchronizePrinterStatus } from "../../peripherals/state/printers";
import { clock } from "../../platform/clock";
import { selectInterfacesForStatusCheck } from "./checkPrinterStatus";
import { PrinterStatusStore } from "./printerStatusStore";

/** Milliseconds in which a found printer answers with its status. */
const LONGEST_ANSWER = 2000;

/** Waits for an event, but not longer than this time. */
export const untilTold = (longest: number, subscribe: (tell: () => void) => () => void): Promise<void> =>
  new Promise((resolve) => {
    const end = () => {
      stop();
      clock.clearTimeout(timer);
      resolve();
    };
    const timer = clock.setTimeout(end, longest);
    const stop = subscribe(end);
  });

/**
 * Asks a printer for its status, which goes into its record. An older status may be wrong, since the roll may be empty
 * or new by now. If the printer doesn't answer on one interface, the next one is tried.
 */
export async function askPrinter(
  printer: PrinterDevice,
  state: State,
  dispatch: (action: Action) => unknown,
  longest = LONGEST_ANSWER,
): Promise<void> {
  const { id, serial } = printer;
  const keys = selectInterfacesForStatusCheck(state, printer);
  const status = PrinterStatusStore.getObservable(serial ?? "");
  const start = clock.now();
  const hasAnswered = (): boolean => {
    const { lastKnownStatus, interfaceData = {} } = status.get() ?? {};
    return (
      lastKnownStatus !== PrinterStatus.CONNECTION_ERROR ||
      keys.every((key) => (interfaceData[key]?.lastReading.timestamp ?? 0) >= start)
    );
  };
  const answer = untilTold(longest, (tell) => status.subscribe(() => hasAnswered() && tell()));
  dispatch(synchronizePrinterStatus(id));
  await answer;
}
