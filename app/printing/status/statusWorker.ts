import { buffers } from "redux-saga";
import { actionChannel, all, call, put, race, type SagaGenerator, select, take } from "typed-redux-saga";
import { pause } from "../../core/async/pause";
import { restartable } from "../../core/async/restartable";
import { logPrinterStatus } from "../../core/logging";
import { selectConfiguredPrinters } from "../../peripherals/state/configuredPrinters";
import {
  fetchCloudPrinters,
  setLastStatusCheck,
  setPersistentStatusCheckState,
  startPersistentStatusCheck,
} from "../../peripherals/state/printers";
import {
  isFeatureEnabled,
  selectFeatureToggleEnabled,
  waitForFeatureToggles,
} from "../../state/featureToggles";
import { discoverDevice } from "../printers/discovery";
import { submitToQueue } from "../state/printerQueue";
import { selectPrintersWithPrintJobsInQueue } from "../state/printJobs";
import { checkDeviceStatus } from "./checkDeviceStatus";
import { PrinterStatusStore } from "./printerStatusStore";
import { savePrinterStatusResults } from "./savePrinterStatus";

/** Milliseconds. */
const TICK_INTERVAL = 1000;

/** Asks all printers side by side. One that prints is left alone, unless nobody has heard of it for long. */
function* runStatusCheck(forced: boolean): SagaGenerator<void> {
  const busy = yield* select(selectPrintersWithPrintJobsInQueue);
  const printers = (yield* select(selectConfiguredPrinters)).filter(
    ({ id, serial }) => !busy.includes(id) || PrinterStatusStore.hasExceededMaxAgeThreshold(serial ?? ""),
  );
  if (printers.length === 0) return;
  yield* put(setPersistentStatusCheckState(true));
  try {
    const results = yield* all(printers.map((printer) => call(checkDeviceStatus, printer, { forced })));
    yield* savePrinterStatusResults(results);
    const lost = results.flatMap(({ shouldRunDiscoveryInterfaces }) => shouldRunDiscoveryInterfaces);
    yield* discoverDevice([...new Set(lost)]);
    yield* put(setLastStatusCheck());
  } finally {
    yield* put(setPersistentStatusCheckState(false));
  }
}

function* work(): SagaGenerator<never> {
  // Who asks twice is answered once.
  const requests = yield* actionChannel(startPersistentStatusCheck, buffers.sliding(1));
  yield* runStatusCheck(true);
  for (;;) {
    const { request } = yield* race({ request: take(requests), tick: call(pause, TICK_INTERVAL) });
    // A label does not wait for questions.
    yield* race({ end: call(runStatusCheck, request !== undefined), label: take(submitToQueue) });
    yield* put(fetchCloudPrinters());
    if (yield* select(selectFeatureToggleEnabled("PRINTER_STATUS_VERBOSE_LOGGING")))
      logPrinterStatus("PRINTER_STATUS_CHECK_TICK", {
        json: JSON.stringify({ statusCheckStore: PrinterStatusStore.serialize() }),
      });
  }
}

const periodicStatusCheckWorker = restartable(
  { name: "periodicStatusCheckWorker", log: logPrinterStatus },
  work,
);

export const selectUsesStatusWorker = isFeatureEnabled(
  "MOBILE_LEGACY_PRINTER_STATUS_CHECKS",
  "MOBILE_LEGACY_PRINTER_STATUS_CHECKS_OVERRIDE",
);

/** Keeps it known how the printers are. */
export function* statusCheckTaskManager(): SagaGenerator<void> {
  yield* waitForFeatureToggles();
  if (yield* select(selectUsesStatusWorker)) yield* periodicStatusCheckWorker();
}
