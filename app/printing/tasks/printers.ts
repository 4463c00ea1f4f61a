import { call, fork, type SagaGenerator, takeEvery, takeLatest } from "typed-redux-saga";
import { restartable } from "../../core/async/restartable";
import { logLabels } from "../../core/logging";
import { waitForDeviceManagerInitComplete } from "../../peripherals/deviceManager/initialisation";
import { INTERFACE_TYPES } from "../../peripherals/interfaceTypes";
import { ipAddressChanged } from "../../peripherals/state/deviceManager";
import { sendPrinterCommand } from "../../peripherals/state/printerCommands";
import * as actions from "../../peripherals/state/printers";
import { runCalibration } from "../commands/calibration";
import { sendDirectPrinterCommand } from "../commands/runCommand";
import { updateFirmware } from "../firmware/firmwareUpdate";
import * as change from "../printers/changePrinters";
import { handleStartDiscovery, startInterfaceDiscovery } from "../printers/discovery";
import { handlePrinterDiscoveryByIp } from "../printers/discoveryByIp";
import { addPrintersQuery, loadDataFromPrinters } from "../printers/loadPrinters";
import { logUsbConnectivityMetrics } from "../printers/usbHeartbeat";
import { createUsbEventChannel, handleUsbEvents } from "../printers/usbPrinters";
import { utilityLabels } from "../printers/utilityLabelSize";
import { checkSinglePrinterStatus } from "../status/checkSinglePrinterStatus";
import { legacyPrinterStatusCheckSaga } from "../status/legacyStatusChecks";
import { statusCheckTaskManager } from "../status/statusWorker";

/** Keeps the printers of the location, their records and what people change about them in step. */
export function* printers(): SagaGenerator<void> {
  // Before anything waits: people may plug a printer in, or add one, while the others are being read.
  const usbEvents = createUsbEventChannel();
  try {
    yield* fork(utilityLabels);
    yield* takeLatest(actions.startPrinterDiscovery, handleStartDiscovery);
    yield* takeLatest(actions.startDiscoveryByIp, handlePrinterDiscoveryByIp);
    yield* takeEvery(actions.addPrinter, change.addPrinter);
    yield* takeEvery(actions.updatePrinter, change.updatePrinter);
    yield* takeEvery(actions.removePrinter, change.removePrinter);
    yield* takeEvery(actions.synchronizePrinterStatus, ({ payload }) => checkSinglePrinterStatus(payload));

    yield* waitForDeviceManagerInitComplete();
    yield* addPrintersQuery();
    yield* fork(handleUsbEvents, usbEvents);
    yield* startInterfaceDiscovery(INTERFACE_TYPES.USB, true);
    yield* startInterfaceDiscovery(INTERFACE_TYPES.WIFI);
    // A printer that is switched off takes long not to answer. Nobody waits for it.
    yield* fork(loadDataFromPrinters);

    yield* takeLatest(actions.updatePrinterPort, change.updatePrinterPort);
    yield* takeLatest(actions.updatePrinterFirmare, updateFirmware);
    yield* takeLatest(actions.startCalibration, runCalibration);
    yield* takeEvery(sendPrinterCommand, sendDirectPrinterCommand);
    yield* takeEvery(ipAddressChanged, change.updateIpAddressInDb);
    yield* fork(statusCheckTaskManager);
    yield* fork(legacyPrinterStatusCheckSaga);
    yield* call(logUsbConnectivityMetrics);
  } finally {
    usbEvents.close();
  }
}

export const restartablePrintersSaga = restartable({ name: "printers", log: logLabels }, printers);
