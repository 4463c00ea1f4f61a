/*
 * Connects the actions of the printer setup screens to the sagas that carry them out.
 * printerSetupSaga registers the listeners, and the handlers defined here print test labels,
 * connect over chosen interfaces and follow interfaces that come and go. They share no variables
 * and work through the store instead, so one handler can set off another: the status that
 * handleInterfaceReady puts also reaches readResolution.
 */
import { call, put, type SagaGenerator, select, takeEvery, takeLatest } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { logLabels } from "../../core/logging";
import { getErrorMessage } from "../../core/text/errorMessage";
import { addToast } from "../../core/toaster/toasts";
import { INTERFACE_TYPES } from "../../peripherals/interfaceTypes";
import { SETUP_STATUS } from "../../peripherals/printers/connectionStatus";
import {
  initInterfaceFailed,
  initInterfaceFinished,
  updateDevice,
} from "../../peripherals/state/deviceManager";
import { selectPrinterDeviceByDeviceId } from "../../peripherals/state/printers";
import * as setup from "../../peripherals/state/printerSetup";
import { getPrinterDPI } from "../../peripherals/zebra/settings";
import { testPrint } from "../../peripherals/zebra/testPrints";
import { codeToMessage } from "../messages";
import { connectBeside, connectOver, connectToAll } from "../setup/connect";
import { describeError } from "../setup/marks";
import { handleBLEReset } from "../setup/resetOverBluetooth";
import { handlePrinterSetupRetry } from "../setup/retry";
import { handleRefreshPrinters } from "../setup/search";
import { handleStartSetup } from "../setup/startSetup";
import { sendWifiConfig } from "../setup/wifiConfiguration";
import { tellTestPrinted } from "../status/tellPrinted";

/**
 * Started with takeLatest, so a second request cancels a test print that is still being handled,
 * and only the later one shows a toast.
 */
function* handleTestPrint({ payload: printerId }: ReturnType<typeof setup.testPrint>): SagaGenerator<void> {
  const log = logLabels("TestPrint start");
  const printer = yield* select(selectPrinterDeviceByDeviceId, printerId);
  if (!printer) return;
  // The error comes back as a value. If it were thrown, it would end printerSetupSaga and all its
  // listeners with it.
  const { err } = yield* effectResult(() => testPrint(printerId, printer, log));
  if (err) {
    log("TestPrint failed", { ...describeError(err), errorMessage: getErrorMessage(err) });
    // People read the same message whatever went wrong; the details are only in the log.
    const content = codeToMessage("PRINTER_NOT_CONNECTED", printer.printerName ?? printer.name);
    yield* put(addToast({ toastId: "TEST_PRINT_FAILED", content, timeOut: 8000 }));
  } else {
    log("TestPrint finished");
    yield* tellTestPrinted(printerId);
  }
}

function* handleConnectByIfaces({
  payload: { printerId, interfaces },
}: ReturnType<typeof setup.connectByIfaces>): SagaGenerator<void> {
  // One interface after the other, in the order of the payload. For USB the attempt is handed to
  // connectBeside as a function that hasn't been started yet.
  for (const key of interfaces) {
    const connect = () => connectOver(key, printerId);
    yield* key === INTERFACE_TYPES.USB ? connectBeside(connect) : connect();
  }
}

/** Somebody has switched an interface on or off. */
function* handleInterfaceReady({ payload: key }: ReturnType<typeof initInterfaceFinished>) {
  // An interface without an entry has no status and is left alone, as is one with a status other
  // than NOT_AVAILABLE.
  const { status } = (yield* select(({ printerSetup }) => printerSetup.interfaces[key])) ?? {};
  if (status === SETUP_STATUS.NOT_AVAILABLE)
    yield* put(setup.updateInterfaceStatus(key, SETUP_STATUS.WAITING));
}
function* handleInterfaceGone({ payload: { key } }: ReturnType<typeof initInterfaceFailed>) {
  yield* put(setup.notAvailable(key));
}

/** Asks a printer for its resolution as soon as it answers, since labels are drawn for that from the first one on. */
function* readResolution({
  payload: { status },
}: ReturnType<typeof setup.updateInterfaceStatus>): SagaGenerator<void> {
  if (status !== SETUP_STATUS.CONNECTED) return;
  // The action names no printer here, so the resolution is read from the one that is selected at
  // this moment.
  const id = (yield* select(setup.selectedPrinterId)) ?? "";
  const printer = yield* select(selectPrinterDeviceByDeviceId, id);
  // A resolution that is already known is kept, which also saves the question on each later
  // connection.
  if (!printer || printer.dpi) return;
  const { res } = yield* effectResult(() => getPrinterDPI(id));
  // A failure is passed over without a message. The resolution stays unset, so the next CONNECTED
  // status asks again.
  if (res?.dpi) yield* put(updateDevice(id, { dpi: res.dpi }));
}

/** Carries out the actions of the screens on which people set up a printer. */
export function* printerSetupSaga(): SagaGenerator<void> {
  // Runs started by takeEvery go on side by side, while takeLatest below cancels the run before.
  yield* takeEvery(setup.start, handleStartSetup);
  yield* takeEvery(setup.configWifi, sendWifiConfig);
  yield* takeEvery(setup.retryPrinter, handlePrinterSetupRetry);
  yield* takeEvery(setup.updateInterfaceStatus, readResolution);
  yield* takeEvery(initInterfaceFinished, handleInterfaceReady);
  yield* takeEvery(initInterfaceFailed, handleInterfaceGone);
  yield* takeLatest(setup.testPrint, handleTestPrint);
  yield* takeLatest(setup.refreshPrinters, handleRefreshPrinters);
  yield* takeLatest(setup.bleReset, handleBLEReset);
  yield* takeLatest(setup.connectToAll, ({ payload }) => call(connectToAll, payload));
  yield* takeLatest(setup.connectByIfaces, handleConnectByIfaces);
}
