/*
 * Resets a printer over Bluetooth and brings it back to a connected state. The command is followed
 * by a wait for the restart, a new search and then the connections, and this order matters because
 * each step relies on the one before. An error in any step that is waited for ends the sequence
 * and is shown to people by the handler.
 */
import { call, put, type SagaGenerator, select } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { pause } from "../../core/async/pause";
import { INTERFACE_TYPES } from "../../peripherals/interfaceTypes";
import { SETUP_STATUS } from "../../peripherals/printers/connectionStatus";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { removeInterface, updateDevice } from "../../peripherals/state/deviceManager";
import { selectPrinterDeviceByDeviceId } from "../../peripherals/state/printers";
import * as setup from "../../peripherals/state/printerSetup";
import { bleReset } from "../../peripherals/zebra/operations";
import { restarting } from "../status/restarts";
import { connectBeside, connectToAll, connectToWifi, isIos } from "./connect";
import { describeError, mark } from "./marks";
import { retryConnectOverInterface } from "./retry";
import { PRINTER_RESTART_TIME, searchOverBluetooth } from "./wifiConfiguration";

const { BT } = INTERFACE_TYPES;

function* resetAndConnect(printerId: string): SagaGenerator<void> {
  yield* put(setup.isResetInProgress(true));
  yield* restarting(printerId, function* () {
    // Comes before the command, so the printer already counts as rebooting when it stops
    // answering.
    yield* put(updateDevice(printerId, { printerStatus: PrinterStatus.REBOOTING }));
    yield* bleReset(printerId);
  });
  yield* put(setup.isResetInProgress(false));
  yield* put(setup.updateStatus(SETUP_STATUS.PRINTER_RESTARTING));
  yield* call(pause, PRINTER_RESTART_TIME);
  // The printer has forgotten the iPhone, which doesn't know that.
  if (isIos()) yield* put(removeInterface(printerId, BT));
  // Has to precede the connections, which give up at once on an interface that isn't known. On an
  // iPhone, Bluetooth has just been removed.
  yield* searchOverBluetooth(printerId);
  // Runs beside the rest, so a slow or failing Wi-Fi doesn't hold up Bluetooth.
  yield* connectBeside(() => connectToWifi(printerId));
  const isConnected = yield* connectToAll(printerId);
  // The retry pairs an unpaired printer first, which connectToAll doesn't do.
  if (!isConnected && isIos()) yield* retryConnectOverInterface(printerId, BT);
}

/**
 * Makes the printer forget its paired devices and restart, and connects it again. The status REBOOTING ends with its
 * next valid answer.
 */
export function* handleBLEReset({
  payload: printerId,
}: ReturnType<typeof setup.bleReset>): SagaGenerator<void> {
  mark("BLEReset start");
  // Read before the reset for use in the error message. The printer selected in the set-up comes
  // first, then the one with this id.
  const serial =
    (yield* select(setup.selectedPrinterSerial)) ??
    (yield* select(selectPrinterDeviceByDeviceId, printerId))?.serial;
  const { err } = yield* effectResult(() => resetAndConnect(printerId));
  if (!err) {
    mark("BLEReset Success");
    return;
  }
  mark("BLEReset Failed", describeError(err));
  // The error may have come before the sequence cleared this flag itself.
  yield* put(setup.isResetInProgress(false));
  yield* put(setup.updateFailedResetModal(true));
  yield* put(setup.updatePrinterResetErrorMessage(`Resetting the printer ${serial} failed.`));
}
