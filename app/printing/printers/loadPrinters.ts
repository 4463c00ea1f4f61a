import { all, call, fork, put, type SagaGenerator, select, take } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { retryEffect } from "../../core/async/retry";
import { STORAGE_KEY } from "../../core/storageKeys";
import { dbManager, followTablesInTask } from "../../database";
import { addDevice } from "../../peripherals/deviceManager/addDevice";
import type { DeviceDescription, PrinterDevice } from "../../peripherals/deviceManager/devices";
import { getTypeIds } from "../../peripherals/deviceTypes/deviceTypes";
import { DEVICE_TYPES } from "../../peripherals/deviceTypes/names";
import { INTERFACE_TYPES } from "../../peripherals/interfaceTypes";
import { isContinuous, labelSizeOf } from "../../peripherals/printers/labelSize";
import { transformDbPrinterToStorePrinter } from "../../peripherals/printers/storedPrinter";
import { updateDevice } from "../../peripherals/state/deviceManager";
import { devicesByTypeId } from "../../peripherals/state/devices";
import {
  selectArePrintersLoaded,
  selectPrinterDeviceByDatabaseId,
  setPrintersLoaded,
} from "../../peripherals/state/printers";
import { getPrinterDetails } from "../../peripherals/zebra/settings";
import { keyValue } from "../../platform/keyValue";
import { selectDeviceAuthState } from "../../state/auth/deviceAuth";
import { takeOverStocks } from "./labelSizes";

const { USB, WIFI } = INTERFACE_TYPES;

const idOf = (printer: DeviceDescription) => getTypeIds(printer).ZEBRA;

/** This device's printers and those that all devices share, as the location's database has them. */
function* readPrinters(): SagaGenerator<readonly DeviceDescription[]> {
  const { deviceId } = yield* select(selectDeviceAuthState);
  const skippedPrinters = yield* call(() => keyValue.get(STORAGE_KEY.SKIPPED_FIRMWARE_UPDATE_PRINTERS));
  const read = () =>
    dbManager.connections.read.getRepository("Printer").getDeviceManagerPrinters(deviceId ?? "");
  const rows = yield* call(() => retryEffect(read));
  const printers = rows.map((row) => transformDbPrinterToStorePrinter(row, skippedPrinters));
  // The newest comes first. An older row of the same printer may have a word behind its serial number.
  return printers.filter((printer) => printers.find((other) => idOf(other) === idOf(printer)) === printer);
}

/** A printer that was set up for Wi-Fi can be tried at its last address. Others have to be found first. */
const addPrinter = (printer: DeviceDescription) =>
  addDevice(printer, printer.configuredInterfaces?.includes(WIFI) ? [WIFI] : []);

/** Adds the location's printers to the device manager. */
export function* addPrintersQuery(): SagaGenerator<void> {
  yield* all((yield* readPrinters()).map(addPrinter));
}

/** Takes over printers that others have set up since, and what stock each one has now. */
function* takeOverPrinters(): SagaGenerator<void> {
  const printers = yield* readPrinters();
  // Stocks and printers change at once: between the two, labels would come out as if the printer had no stock.
  yield* takeOverStocks();
  for (const printer of printers) {
    const known = yield* select(selectPrinterDeviceByDatabaseId(printer.databaseId ?? ""));
    const mediaProfile = printer.configuration?.mediaProfile ?? null;
    if (known) yield* put(updateDevice(known.id, { configuration: { mediaProfile } }));
    else {
      const added = yield* addPrinter(printer);
      if (added) yield* fork(loadDataFromPrinter, added);
    }
  }
}

export const followPrinters = (): SagaGenerator<never> =>
  followTablesInTask(["Printer", "LabelMedia"], takeOverPrinters);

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
