import { type SagaGenerator, select } from "typed-redux-saga";
import type { InterfaceKey } from "../../peripherals/interfaceTypes";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { selectPrinterDeviceByDeviceId } from "../../peripherals/state/printers";
import type { PrinterState } from "../../peripherals/zebra/hostStatus";
import { checkDeviceStatus } from "./checkDeviceStatus";
import { savePrinterStatusResults } from "./savePrinterStatus";

interface Options {
  /** For whoever is about to restart the printer: it stays known as one that restarts. */
  readonly keepsRebooting?: boolean;
}

interface SingleResult {
  readonly printerStatus: PrinterStatus;
  readonly printerState?: PrinterState;
  /** Where it answered. */
  readonly iface?: InterfaceKey;
}

/** Asks a printer now how it is. */
export function* checkSinglePrinterStatus(
  deviceId: string,
  { keepsRebooting = false }: Options = {},
): SagaGenerator<SingleResult> {
  const printer = yield* select(selectPrinterDeviceByDeviceId, deviceId);
  if (!printer) return { printerStatus: PrinterStatus.UNKNOWN };
  const result = yield* checkDeviceStatus(printer, { forced: true, keepsRebooting });
  yield* savePrinterStatusResults([result]);
  return { ...result, iface: result.successfulInterfaces[0] };
}
