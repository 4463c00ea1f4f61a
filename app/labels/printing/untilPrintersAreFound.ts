import type { Store } from "redux";
import type { State } from "../../core/store/state";
import { dbManager } from "../../database";
import { selectZebraPrinters } from "../../peripherals/state/configuredPrinters";
import { clock } from "../../platform/clock";
import { selectDeviceAuthState } from "../../state/auth/deviceAuth";

/** Milliseconds in which a printer that is switched on is found. */
const LONGEST_SEARCH = 8000;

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
  await new Promise<void>((resolve) => {
    const end = () => {
      stop();
      clock.clearTimeout(timer);
      resolve();
    };
    const timer = clock.setTimeout(end, LONGEST_SEARCH);
    const stop = subscribe(() => isSearchOver(getState()) && end());
  });
}
