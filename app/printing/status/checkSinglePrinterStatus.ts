import { put, type SagaGenerator, select } from "typed-redux-saga";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { updateDevice } from "../../peripherals/state/deviceManager";
import { selectPrinterDeviceByDeviceId } from "../../peripherals/state/printers";
import {
  checkPrinterStatus,
  getDeviceInterfacesForStatusCheck,
  type StatusOutcome,
} from "./checkPrinterStatus";

interface Options {
  /** For whoever is about to restart the printer: it stays known as one that restarts. */
  readonly keepsRebooting?: boolean;
}

/** Asks a printer how it is, on one way after the other until it answers. */
export function* checkSinglePrinterStatus(
  deviceId: string,
  { keepsRebooting = false }: Options = {},
): SagaGenerator<StatusOutcome> {
  const printer = yield* select(selectPrinterDeviceByDeviceId, deviceId);
  let outcome: StatusOutcome = { printerStatus: printer?.printerStatus ?? PrinterStatus.UNKNOWN };
  if (!printer) return outcome;
  const options = { forceImmediate: true, isQuiet: keepsRebooting };
  for (const key of yield* getDeviceInterfacesForStatusCheck(printer)) {
    outcome = yield* checkPrinterStatus(printer, [key], () => undefined, options);
    if (outcome.printerStatus !== PrinterStatus.CONNECTION_ERROR) break;
  }
  const isKept = keepsRebooting && printer.printerStatus === PrinterStatus.REBOOTING;
  if (!isKept) yield* put(updateDevice(deviceId, { printerStatus: outcome.printerStatus }));
  return outcome;
}
