import { call, put, type SagaGenerator, select } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { PRINTER_FIRMWARE_TIMEOUT_SECONDS } from "../../core/equipment";
import { logLabels } from "../../core/logging";
import { nowInSeconds } from "../../core/time";
import { addToast, getPrinterFirmwareCompleteToast } from "../../core/toaster/toasts";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import type { DeviceLog } from "../../peripherals/deviceManager/messages";
import { INTERFACE_TYPES } from "../../peripherals/interfaceTypes";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { updateDevice } from "../../peripherals/state/deviceManager";
import {
  selectPrinterDeviceByDeviceId,
  synchronizePrinterStatus,
  type updatePrinterFirmare,
} from "../../peripherals/state/printers";
import { sendFirmwareUpdate } from "../../peripherals/zebra/operations";
import { writeChanges } from "../printers/changePrinters";
import { getPrinterCurrentFirmware } from "./readFirmware";

// Follows a firmware update. The printer downloads the firmware by itself, and is asked for nothing else until it is
// back.

/**
 * Seconds, about 11 hours, after which a printer that still has its old firmware counts as failed. Before that it may not
 * have begun. `PRINTER_FIRMWARE_TIMEOUT_SECONDS` mostly ends the wait earlier.
 */
const FIRMWARE_START_DELAY_BUFFER = 40_000;

/** Tells people once how the update has ended. The next status check finds the printer's new state. */
function* handlePrinterFirmwareUpdateComplete(
  { id, databaseId, printerName, configuration }: PrinterDevice,
  succeeded: boolean,
): SagaGenerator<void> {
  const firmware = (succeeded && configuration?.firmwareUpdateTarget) || undefined;
  yield* put(
    updateDevice(id, {
      printerStatus: PrinterStatus.UNKNOWN,
      configuration: { firmwareUpdateTarget: null, firmwareUpdateStarted: null },
      ...(firmware && { firmware }),
    }),
  );
  yield* put(addToast(getPrinterFirmwareCompleteToast(id, printerName ?? undefined, succeeded)));
  if (!firmware || !databaseId) return;
  const { err } = yield* effectResult(() => call(writeChanges, databaseId, { firmware }));
  if (err) logLabels.error("firmware not written", err);
}

export function* updateFirmware({
  payload: { id, firmware },
}: ReturnType<typeof updatePrinterFirmare>): SagaGenerator<void> {
  const configuration = { firmwareUpdateTarget: firmware, firmwareUpdateStarted: nowInSeconds() };
  yield* put(updateDevice(id, { printerStatus: PrinterStatus.UPDATING_FIRMWARE, configuration }));
  const { err } = yield* effectResult(() => sendFirmwareUpdate(id, firmware));
  const printer = yield* select(selectPrinterDeviceByDeviceId, id);
  if (!err || !printer) return;
  logLabels.error("firmware update not started", err, { serial: printer.serial });
  yield* handlePrinterFirmwareUpdateComplete(printer, false);
  yield* put(synchronizePrinterStatus(id));
}

/** Checks on an update. Gives whether it is over. */
export function* checkPrinterFirmwareStatus(printer: PrinterDevice, log: DeviceLog): SagaGenerator<boolean> {
  const { firmwareUpdateTarget: target, firmwareUpdateStarted: started } = printer.configuration ?? {};
  if (!target || !started) return true;
  const firmware = yield* getPrinterCurrentFirmware(printer, [INTERFACE_TYPES.WIFI], log);
  const succeeded = firmware === target;
  const passed = nowInSeconds() - started;
  const hasOldFirmware = firmware !== undefined && passed >= FIRMWARE_START_DELAY_BUFFER;
  if (!succeeded && !hasOldFirmware && passed <= PRINTER_FIRMWARE_TIMEOUT_SECONDS) return false;
  yield* handlePrinterFirmwareUpdateComplete(printer, succeeded);
  return true;
}
