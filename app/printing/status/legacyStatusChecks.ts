import { call, put, type SagaGenerator, select, takeLatest } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { pause } from "../../core/async/pause";
import { logPrinterStatus } from "../../core/logging";
import { DEFAULT_INTERFACE_ORDER } from "../../peripherals/interfaceTypes";
import { PRINTER_STATUS_POLL_INTERVAL } from "../../peripherals/printers/constants";
import {
  enableAutoPersistentStatusCheck,
  enableStatusCheckAndPrinterDiscovery,
  selectAutoPersistentStatusCheckEnabled,
  selectAutoStatusCheckAndPrinterDiscoveryEnabled,
  startPersistentStatusCheck,
  statusCheckAndPrinterDiscovery,
} from "../../peripherals/state/printers";
import { REFRESH_MODES, refreshPrinters } from "../../peripherals/state/printerSetup";
import { waitForFeatureToggles } from "../../state/featureToggles";
import { discoverDevice } from "../printers/discovery";
import { waitForPrinters } from "../printers/loadPrinters";
import { persistentStatusCheck } from "./legacyPrinterCheck";
import { selectUsesStatusWorker } from "./statusWorker";

function* checkWithoutFailing(): SagaGenerator<void> {
  const { err } = yield* effectResult(persistentStatusCheck);
  if (err) logPrinterStatus.error("printerStatusCheck failed", err);
}

/** Asks the printers for their status again and again, while a screen shows it. */
function* repeatStatusCheck(): SagaGenerator<void> {
  while (yield* select(selectAutoPersistentStatusCheckEnabled)) {
    yield* checkWithoutFailing();
    yield* call(pause, PRINTER_STATUS_POLL_INTERVAL);
  }
}

/** Asks the printers, and looks for others, while somebody sets one up. */
function* repeatStatusCheckAndDiscovery(): SagaGenerator<void> {
  while (yield* select(selectAutoStatusCheckAndPrinterDiscoveryEnabled)) {
    yield* checkWithoutFailing();
    yield* put(refreshPrinters(REFRESH_MODES.AUTO));
    yield* call(pause, PRINTER_STATUS_POLL_INTERVAL);
  }
}

function* checkAndDiscover(): SagaGenerator<void> {
  yield* checkWithoutFailing();
  yield* discoverDevice(DEFAULT_INTERFACE_ORDER);
}

/** Replaces the status worker if a toggle says so. It only asks printers while a screen shows their status. */
export function* legacyPrinterStatusCheckSaga(): SagaGenerator<void> {
  yield* waitForPrinters();
  yield* waitForFeatureToggles();
  if (yield* select(selectUsesStatusWorker)) return;
  yield* takeLatest(startPersistentStatusCheck, checkWithoutFailing);
  yield* takeLatest(statusCheckAndPrinterDiscovery, checkAndDiscover);
  yield* takeLatest(enableAutoPersistentStatusCheck, repeatStatusCheck);
  yield* takeLatest(enableStatusCheckAndPrinterDiscovery, repeatStatusCheckAndDiscovery);
  // A screen may have asked before the toggles were there.
  if (yield* select(selectAutoPersistentStatusCheckEnabled)) yield* put(enableAutoPersistentStatusCheck());
}
