import { buffers } from "redux-saga";
import { actionChannel, all, call, put, race, type SagaGenerator, select, take } from "typed-redux-saga";
import { pause } from "../../core/async/pause";
import { NETWORK_STATUS } from "../../core/constants";
import { logPrinterStatus } from "../../core/logging";
import type { State } from "../../core/store/state";
import { INTERFACE_TYPES, type InterfaceKey } from "../../peripherals/interfaceTypes";
import { selectConfiguredPrinters } from "../../peripherals/state/configuredPrinters";
import {
  fetchCloudPrinters,
  setLastStatusCheck,
  setPersistentStatusCheckState,
  startPersistentStatusCheck,
} from "../../peripherals/state/printers";
import { clock } from "../../platform/clock";
import {
  isFeatureEnabled,
  selectFeatureToggleEnabled,
  waitForFeatureToggles,
} from "../../state/featureToggles";
import { selectConnectivityStatus } from "../../state/syncInfo";
import { discoverDevice } from "../printers/discovery";
import { waitForPrinters } from "../printers/loadPrinters";
import { submitToQueue } from "../state/printerQueue";
import { selectPrintersWithPrintJobsInQueue } from "../state/printJobs";
import { checkDeviceStatus, type StatusCheckResult } from "./checkDeviceStatus";
import { selectInterfacesForStatusCheck } from "./checkPrinterStatus";
import { getDistance, PrinterStatusStore } from "./printerStatusStore";
import { savePrinterStatusResults } from "./savePrinterStatus";

// Milliseconds.
const TICK_INTERVAL = 1000;
const BETWEEN_NETWORK_SEARCHES = 60_000;

/** The times of the last searches. */
interface Searches {
  /** Milliseconds since 1970. */
  lastInNetwork: number;
}

/** Whether a printer has not answered when it was last asked in the network, for a check or for somebody's label. */
const selectIsAnySilentInNetwork = (state: State): boolean =>
  selectConfiguredPrinters(state).some(
    (printer) =>
      PrinterStatusStore.wasSilent(printer.serial ?? "", INTERFACE_TYPES.WIFI) &&
      selectInterfacesForStatusCheck(state, printer).includes(INTERFACE_TYPES.WIFI) &&
      // One that has its cable again isn't asked in the network any more.
      !printer.connected.includes(INTERFACE_TYPES.USB),
  );

/**
 * The interfaces on which to search for printers. A printer that doesn't answer in the network may have got another
 * address, such as after a restart of the router, and only a search finds that.
 */
function* findWhereToSearch(
  results: readonly StatusCheckResult[],
  searches: Searches,
  forced: boolean,
): SagaGenerator<readonly InterfaceKey[]> {
  const lost = new Set(results.flatMap(({ shouldRunDiscoveryInterfaces }) => shouldRunDiscoveryInterfaces));
  const isSilent = yield* select(selectIsAnySilentInNetwork);
  const isTime = forced || getDistance(searches.lastInNetwork) >= BETWEEN_NETWORK_SEARCHES;
  const isInNetwork = (yield* select(selectConnectivityStatus)) === NETWORK_STATUS.WIFI;
  if (isSilent && isTime && isInNetwork) {
    searches.lastInNetwork = clock.now();
    lost.add(INTERFACE_TYPES.WIFI);
  }
  return [...lost];
}

/** Asks all printers at the same time. One that is printing is left out, unless its status is old. */
function* runStatusCheck(searches: Searches, forced: boolean): SagaGenerator<void> {
  const busy = yield* select(selectPrintersWithPrintJobsInQueue);
  const printers = (yield* select(selectConfiguredPrinters)).filter(
    ({ id, serial }) => !busy.includes(id) || PrinterStatusStore.hasExceededMaxAgeThreshold(serial ?? ""),
  );
  if (printers.length === 0) return;
  yield* put(setPersistentStatusCheckState(true));
  try {
    const results = yield* all(printers.map((printer) => call(checkDeviceStatus, printer, { forced })));
    yield* savePrinterStatusResults(results);
    yield* discoverDevice(yield* findWhereToSearch(results, searches, forced));
    yield* put(setLastStatusCheck());
  } finally {
    yield* put(setPersistentStatusCheckState(false));
  }
}

function* work(): SagaGenerator<never> {
  // Several waiting requests lead to a single check.
  const requests = yield* actionChannel(startPersistentStatusCheck, buffers.sliding(1));
  const searches: Searches = { lastInNetwork: 0 };
  yield* runStatusCheck(searches, true);
  for (;;) {
    const { request } = yield* race({ request: take(requests), tick: call(pause, TICK_INTERVAL) });
    // A check ends when a label is to be printed, so that this doesn't wait.
    yield* race({ end: call(runStatusCheck, searches, request !== undefined), label: take(submitToQueue) });
    // While people tap for labels, a silent printer is never due for a check, or no check comes to its end.
    yield* discoverDevice(yield* findWhereToSearch([], searches, false));
    yield* put(fetchCloudPrinters());
    if (yield* select(selectFeatureToggleEnabled("PRINTER_STATUS_VERBOSE_LOGGING")))
      logPrinterStatus("PRINTER_STATUS_CHECK_TICK", {
        json: JSON.stringify({ statusCheckStore: PrinterStatusStore.serialize() }),
      });
  }
}

export const selectUsesStatusWorker = isFeatureEnabled(
  "MOBILE_LEGACY_PRINTER_STATUS_CHECKS",
  "MOBILE_LEGACY_PRINTER_STATUS_CHECKS_OVERRIDE",
);

/** Keeps the status of all printers up to date. */
export function* statusCheckTaskManager(): SagaGenerator<void> {
  yield* waitForPrinters();
  yield* waitForFeatureToggles();
  if (yield* select(selectUsesStatusWorker)) yield* work();
}
