import { type SagaGenerator, select } from "typed-redux-saga";
import type { InterfaceKey } from "../../peripherals/interfaceTypes";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { selectPrinterDeviceByDeviceId } from "../../peripherals/state/printers";
import type { HeldLabels, PrinterState } from "../../peripherals/zebra/hostStatus";
import { checkDeviceStatus } from "./checkDeviceStatus";
import { getDistance, PrinterStatusStore } from "./printerStatusStore";
import { savePrinterStatusResults } from "./savePrinterStatus";

interface Options {
  /** Milliseconds for which the printer's last answer is used. */
  readonly cacheBufferMs?: number;
}

interface SingleResult {
  /** The printer was not asked, since its last answer is still valid. */
  readonly skipped: boolean;
  readonly printerStatus: PrinterStatus;
  readonly printerState?: PrinterState;
  /** Missing if the printer was not asked, or has not answered. */
  readonly held?: HeldLabels;
  /** The interface on which it has answered. */
  readonly iface?: InterfaceKey;
}

/** Asks a printer for its status, unless the last answer is still valid. */
export function* checkSinglePrinterStatus(
  deviceId: string,
  { cacheBufferMs = 0 }: Options = {},
): SagaGenerator<SingleResult> {
  const printer = yield* select(selectPrinterDeviceByDeviceId, deviceId);
  if (!printer) return { printerStatus: PrinterStatus.UNKNOWN, skipped: false };
  const { lastCheckTime = 0, lastKnownStatus } = PrinterStatusStore.get(printer.serial ?? "") ?? {};
  if (lastKnownStatus && getDistance(lastCheckTime) < cacheBufferMs)
    return { printerStatus: lastKnownStatus, skipped: true };
  const result = yield* checkDeviceStatus(printer, { forced: true });
  yield* savePrinterStatusResults([result]);
  return { ...result, skipped: false, iface: result.successfulInterfaces[0] };
}
