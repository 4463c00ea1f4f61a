import { fork, put, type SagaGenerator, select, takeEvery } from "typed-redux-saga";
import { addToast } from "../../core/toaster/toasts";
import { printerSettingsTask } from "../commands/readOuts";
import { printerLabelSizeSaga } from "../printers/labelSizes";
import { openErrorModal, selectPrintError } from "../state/printerQueue";
import { restartablePrintersSaga } from "./printers";
import { printTask } from "./printJobs";

/** The notice tells what went wrong. */
function* tellError(): SagaGenerator<void> {
  const { message: content } = yield* select(selectPrintError);
  yield* put(addToast({ toastId: "PRINT_ERROR", content }));
}

/** What has to do with printing while the device is at a location. */
export function* printingTasks(): SagaGenerator<void> {
  yield* fork(printerLabelSizeSaga);
  yield* fork(restartablePrintersSaga);
  yield* fork(printTask);
  yield* takeEvery(openErrorModal, tellError);
  yield* fork(printerSettingsTask);
}
