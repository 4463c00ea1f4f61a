import type { Action } from "redux";
import type { State } from "../../core/store/state";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { synchronizePrinterStatus } from "../../peripherals/state/printers";
import { clock } from "../../platform/clock";
import { selectInterfacesForStatusCheck } from "./checkPrinterStatus";
import { PrinterStatusStore } from "./printerStatusStore";

/** Milliseconds in which a printer that was found says how it is. */
const LONGEST_ANSWER = 2000;

/** Returns when it is told, or after the longest time. */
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
 * Has the printer say how it is, which its record then has. What was heard a while ago holds neither for a roll that has come to
 * its end nor for a new one. One that cannot be reached on one way may answer on the next.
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
