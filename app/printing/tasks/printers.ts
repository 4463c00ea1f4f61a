import { put, type SagaGenerator, takeEvery, takeLatest } from "typed-redux-saga";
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
import { addPrintersQuery, loadDataFromPrinters, waitForPrinters } from "../printers/loadPrinters";
import { checkSinglePrinterStatus } from "../status/checkSinglePrinterStatus";

/** Keeps the printers of the location, their records and what people change about them in step. */
export function* printers(): SagaGenerator<void> {
  yield* put(actions.setPrintersLoaded(false));
  // Before anything waits: people may add a printer while the others are being read.
  yield* takeLatest(actions.startPrinterDiscovery, handleStartDiscovery);
  yield* takeLatest(actions.startDiscoveryByIp, handlePrinterDiscoveryByIp);
  yield* takeEvery(actions.addPrinter, change.addPrinter);
  yield* takeEvery(actions.updatePrinter, change.updatePrinter);
  yield* takeEvery(actions.removePrinter, change.removePrinter);
  yield* takeEvery(actions.synchronizePrinterStatus, ({ payload }) => checkSinglePrinterStatus(payload));

  yield* waitForDeviceManagerInitComplete();
  yield* addPrintersQuery();
  yield* put(actions.setPrintersLoaded(true));
  yield* startInterfaceDiscovery(INTERFACE_TYPES.USB, true);
  yield* startInterfaceDiscovery(INTERFACE_TYPES.WIFI);
  yield* loadDataFromPrinters();
}

/** What a printer is told to do. It takes long, so no failure elsewhere may cut it off. */
export function* printerCommands(): SagaGenerator<void> {
  yield* waitForPrinters();
  yield* takeLatest(actions.updatePrinterPort, change.updatePrinterPort);
  yield* takeLatest(actions.updatePrinterFirmare, updateFirmware);
  yield* takeLatest(actions.startCalibration, runCalibration);
  yield* takeEvery(sendPrinterCommand, sendDirectPrinterCommand);
  yield* takeEvery(ipAddressChanged, change.updateIpAddressInDb);
}
