import { fork, put, type SagaGenerator, takeEvery, takeLatest } from "typed-redux-saga";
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
import {
  addPrintersQuery,
  followPrinters,
  loadDataFromPrinters,
  waitForPrinters,
} from "../printers/loadPrinters";
import { checkSinglePrinterStatus } from "../status/checkSinglePrinterStatus";

/** Keeps the printers of the location, their records and what people change about them in step. */
export function* printers(): SagaGenerator<void> {
  yield* put(actions.setPrintersLoaded(false));
  // Begins to listen before the first wait, since people may add a printer while the others are being read.
  yield* takeLatest(actions.startPrinterDiscovery, handleStartDiscovery);
  yield* takeLatest(actions.startDiscoveryByIp, handlePrinterDiscoveryByIp);
  yield* takeEvery(actions.addPrinter, change.addPrinter);
  yield* takeEvery(actions.updatePrinter, change.updatePrinter);
  yield* takeEvery(actions.removePrinter, change.removePrinter);
  yield* takeEvery(actions.synchronizePrinterStatus, ({ payload }) => checkSinglePrinterStatus(payload));

  yield* waitForDeviceManagerInitComplete();
  yield* fork(followPrinters);
  yield* addPrintersQuery();
  yield* put(actions.setPrintersLoaded(true));
  yield* startInterfaceDiscovery(INTERFACE_TYPES.USB, true);
  yield* startInterfaceDiscovery(INTERFACE_TYPES.WIFI);
  yield* loadDataFromPrinters();
}

/** Runs commands for printers. A task of its own, so that a failure elsewhere doesn't interrupt a long command. */
export function* printerCommands(): SagaGenerator<void> {
  yield* waitForPrinters();
  yield* takeLatest(actions.updatePrinterPort, change.updatePrinterPort);
  yield* takeLatest(actions.updatePrinterFirmare, updateFirmware);
  yield* takeLatest(actions.startCalibration, runCalibration);
  yield* takeEvery(sendPrinterCommand, sendDirectPrinterCommand);
  yield* takeEvery(ipAddressChanged, change.updateIpAddressInDb);
}
