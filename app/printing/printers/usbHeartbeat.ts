/*
 * Pings the configured USB printers about every ten minutes and logs how many of them answered. An
 * endless loop waits, then runs one round, which selects the printers, pings them side by side and
 * counts the answers. Rounds share no state, and their results go to the log alone.
 */
import { all, call, type SagaGenerator, select } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { pause } from "../../core/async/pause";
import { logPrinterStatus } from "../../core/logging";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { ping } from "../../peripherals/deviceManager/ping";
import { INTERFACE_TYPES, type InterfaceKey } from "../../peripherals/interfaceTypes";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { getConfiguredDevicesWithInterface } from "../../peripherals/state/configuredPrinters";

// Logs how well printers stay connected over USB.

/** Milliseconds. */
const BETWEEN_HEARTBEATS = 600_000;

/** States in which a printer doesn't answer for a while, without an error. */
const BUSY: readonly (PrinterStatus | undefined)[] = [
  PrinterStatus.REBOOTING,
  PrinterStatus.UPDATING_FIRMWARE,
];

/** Whether the printer answers on all of these interfaces. */
function* canPingPrinterOn(
  { id, name, connected, printerStatus }: PrinterDevice,
  keys: readonly InterfaceKey[],
): SagaGenerator<boolean> {
  // Logged before the ping, so the entry exists even if the ping fails. A printer with one listed
  // connection and the status CONNECTION_ERROR counts as mismatched.
  logPrinterStatus("usbPrinterStatusMismatch", {
    printerDeviceId: id,
    printerName: name,
    connections: connected,
    isMismatched: connected.length > 0 && printerStatus === PrinterStatus.CONNECTION_ERROR,
  });
  return Object.values(yield* ping(id, keys)).every(({ success }) => success);
}

function* pingAllPrintersOn(key: InterfaceKey): SagaGenerator<void> {
  // Busy printers are left out of both counts, so a reboot doesn't look like a lost connection.
  const printers = (yield* select(getConfiguredDevicesWithInterface, key)).filter(
    ({ interfaces, printerStatus }) =>
      interfaces.includes(INTERFACE_TYPES.USB) && !BUSY.includes(printerStatus),
  );
  const answers = yield* all(printers.map((printer) => canPingPrinterOn(printer, [key])));
  // With three printers of which two answer, this logs 3 and 2.
  logPrinterStatus("usbPrinterHeartbeat", {
    pingCount: printers.length,
    responseCount: answers.filter(Boolean).length,
  });
}

export function* logUsbConnectivityMetrics(): SagaGenerator<never> {
  for (;;) {
    yield* call(pause, BETWEEN_HEARTBEATS);
    // The result is dropped, so that one failed round doesn't end the loop.
    yield* effectResult(() => pingAllPrintersOn(INTERFACE_TYPES.USB));
  }
}
