import { all, call, put, type SagaGenerator, select, take } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { retryEffect } from "../../core/async/retry";
import { STORAGE_KEY } from "../../core/storageKeys";
import { dbManager } from "../../database";
import type { DeviceManagerPrinter } from "../../database/repositories/PrinterRepository";
import { addDevice } from "../../peripherals/deviceManager/addDevice";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { DEVICE_TYPES } from "../../peripherals/deviceTypes/names";
import { INTERFACE_TYPES } from "../../peripherals/interfaceTypes";
import { isContinuous, labelSizeOf } from "../../peripherals/printers/labelSize";
import { transformDbPrinterToStorePrinter } from "../../peripherals/printers/storedPrinter";
import { updateDevice } from "../../peripherals/state/deviceManager";
import { devicesByTypeId } from "../../peripherals/state/devices";
import { selectArePrintersLoaded, setPrintersLoaded } from "../../peripherals/state/printers";
import { getPrinterDetails } from "../../peripherals/zebra/settings";
import { keyValue } from "../../platform/keyValue";
import { selectDeviceAuthState } from "../../state/auth/deviceAuth";

const { USB, WIFI } = INTERFACE_TYPES;

/** A printer that was set up for Wi-Fi can be tried at its last address. Others have to be found first. */
function* addPrinter(row: DeviceManagerPrinter, skippedPrinters: string | null): SagaGenerator<void> {
  const interfaces = row.configuredInterfaces?.includes(WIFI) ? [WIFI] : [];
  yield* addDevice(transformDbPrinterToStorePrinter(row, skippedPrinters), interfaces);
}

/** Adds this device's printers from the location's database to the device manager. */
export function* addPrintersQuery(): SagaGenerator<void> {
  const { deviceId } = yield* select(selectDeviceAuthState);
  const skippedPrinters = yield* call(() => keyValue.get(STORAGE_KEY.SKIPPED_FIRMWARE_UPDATE_PRINTERS));
  const read = () =>
    dbManager.connections.read.getRepository("Printer").getDeviceManagerPrinters(deviceId ?? "");
  const rows = yield* call(() => retryEffect(read));
  yield* all(rows.map((row) => addPrinter(row, skippedPrinters)));
}

/** Waits until the location's printers are loaded. Many tasks have nothing to do before. */
export function* waitForPrinters(): SagaGenerator<void> {
  while (!(yield* select(selectArePrintersLoaded))) yield* take(setPrintersLoaded);
}

const CUTTER = "device.cutter_installed";

/** Asks a printer whether it cuts its labels. */
export function* loadDataFromPrinter(printer: PrinterDevice): SagaGenerator<void> {
  const { res: details } = yield* effectResult(() => getPrinterDetails(printer.id, [CUTTER]));
  if (details?.[CUTTER] === undefined) return;
  const cutterInstalled = details[CUTTER] === "yes" || isContinuous(labelSizeOf(printer));
  yield* put(updateDevice(printer.id, { configuration: { cutterInstalled } }));
}

/** Asks all printers at once whether they cut their labels. Those at a USB socket are asked when they are plugged in. */
export function* loadDataFromPrinters(): SagaGenerator<void> {
  const printers = yield* select(devicesByTypeId, DEVICE_TYPES.ZEBRA);
  const others = printers.filter(({ interfaces }) => !interfaces.includes(USB));
  yield* all(others.map(loadDataFromPrinter));
}
