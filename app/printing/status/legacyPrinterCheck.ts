/*
 * Runs one round of status checks over all configured printers and saves what it has found.
 * persistentStatusCheck guards the round with a flag in the store and a time limit, checkPrinters
 * asks the printers side by side, and checkPrinter goes through the interfaces of one. The lists
 * that checkPrinter gives back lead to at most one search, after all printers are done.
 */
import { all, call, put, type SagaGenerator, select } from "typed-redux-saga";
import { within } from "../../core/async/within";
import { logPrinterStatus } from "../../core/logging";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { describeFailure } from "../../peripherals/deviceManager/effects";
import type { DeviceLog } from "../../peripherals/deviceManager/messages";
import { INTERFACE_TYPES, type InterfaceKey } from "../../peripherals/interfaceTypes";
import {
  BT_CONNECT_ATTEMPTS,
  BT_TIMEOUT,
  USB_CONNECT_ATTEMPTS,
  USB_TIMEOUT,
  WIFI_CONNECT_ATTEMPTS,
  WIFI_CONNECT_TIMEOUT,
  WIFI_DISCOVERY_TIMEOUT,
} from "../../peripherals/printers/constants";
import { getConfiguredZebraDevices } from "../../peripherals/state/configuredPrinters";
import { updateDevice } from "../../peripherals/state/deviceManager";
import {
  selectIsPersistentStatusCheckRunning,
  selectPrinterStatusRunsDiscovery,
  setLastStatusCheck,
  setPersistentStatusCheckState,
} from "../../peripherals/state/printers";
import { setWidthVar } from "../../peripherals/zebra/operations";
import { periodicPrinterCheck } from "../firmware/periodicPrinterCheck";
import { discoverDevice } from "../printers/discovery";
import { selectPrintJobsInQueue } from "../state/printJobs";
import { isNotFound, isOverruled } from "./checkDeviceStatus";
import { checkPrinterStatus, getDeviceInterfacesForStatusCheck } from "./checkPrinterStatus";
import { savePrinterStatus } from "./savePrinterStatus";

/**
 * Asks for the status on one interface after the other, until the printer answers. Gives the interfaces on which to
 * search for it, if it doesn't.
 */
function* checkPrinter(printer: PrinterDevice, log: DeviceLog): SagaGenerator<readonly InterfaceKey[]> {
  const { id } = printer;
  const keys = yield* getDeviceInterfacesForStatusCheck(printer);
  for (const [place, key] of keys.entries()) {
    const outcome = yield* checkPrinterStatus(printer, [key], log);
    // The store keeps its status if the printer was told to restart, or an update began, while the
    // question was under way.
    if (!(yield* isOverruled(printer)))
      yield* put(updateDevice(id, { printerStatus: outcome.printerStatus }));
    const { err } = outcome;
    // The printer has answered, if only with an error such as missing paper. So no other interface
    // is tried and no search is needed, but the width and the firmware have to wait for a round
    // without an error.
    if (err?.status) return [];
    if (!err) {
      yield* setWidthVar(id, printer, key);
      yield* periodicPrinterCheck(printer, key, log);
      return [];
    }
    // Only the last interface decides. With WiFi and BT, a failure on WiFi just leads on to BT,
    // and a failure there is logged and may start a search.
    if (place < keys.length - 1) continue;
    log("printerStatusCheck connectionError", { "%error": describeFailure(err.sendError) });
    if (isNotFound(outcome) && !keys.includes(INTERFACE_TYPES.USB)) return keys;
  }
  return [];
}

function* checkPrinters(printers: readonly PrinterDevice[]): SagaGenerator<true> {
  const searches = yield* all(printers.map((printer) => call(checkPrinter, printer, logPrinterStatus)));
  yield* put(setLastStatusCheck());
  // The first list that isn't empty counts. From nothing, WiFi and BT for three printers, the
  // search is for WiFi.
  yield* discoverDevice(searches.find(({ length }) => length > 0) ?? []);
  // Tells a finished round from one that ran out of time, for which within gives nothing.
  return true;
}

/** Milliseconds for each printer. */
const TO_ASK =
  USB_CONNECT_ATTEMPTS * USB_TIMEOUT +
  WIFI_CONNECT_ATTEMPTS * WIFI_CONNECT_TIMEOUT +
  BT_CONNECT_ATTEMPTS * BT_TIMEOUT;
const TO_SEARCH = USB_TIMEOUT + WIFI_DISCOVERY_TIMEOUT + BT_TIMEOUT;

/** Asks all printers, one such round at a time. While labels wait, nothing else keeps the printers busy. */
export function* persistentStatusCheck(): SagaGenerator<void> {
  const isRunning = yield* select(selectIsPersistentStatusCheckRunning);
  if (isRunning || (yield* select(selectPrintJobsInQueue)) > 0) return;
  yield* put(setPersistentStatusCheckState(true));
  try {
    const printers = yield* select(getConfiguredZebraDevices);
    const searches = yield* select(selectPrinterStatusRunsDiscovery);
    // Grows with the number of printers: three of them get three times TO_ASK, and three times
    // TO_SEARCH as well if searches are on.
    const longest = printers.length * (TO_ASK + (searches ? TO_SEARCH : 0));
    const isDone = yield* within(longest, () => checkPrinters(printers));
    // After a timeout nothing is saved here, though statuses that were already put into the store
    // stay there.
    if (isDone) yield* all(printers.map(({ id }) => call(savePrinterStatus, id)));
    else logPrinterStatus("printerStatusCheck Timeout");
  } finally {
    // Has to happen after a failure or a cancellation too. If the flag stayed set, each later
    // round would return at once.
    yield* put(setPersistentStatusCheckState(false));
  }
}
