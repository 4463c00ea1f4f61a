import { fork, type SagaGenerator } from "typed-redux-saga";
import { printerSettingsTask } from "../commands/readOuts";
import { printerLabelSizeSaga } from "../printers/labelSizes";
import { restartablePrintersSaga } from "./printers";
import { printTask } from "./printJobs";

/** What has to do with printing while the device is at a location. */
export function* printingTasks(): SagaGenerator<void> {
  yield* fork(printerLabelSizeSaga);
  yield* fork(restartablePrintersSaga);
  yield* fork(printTask);
  yield* fork(printerSettingsTask);
}
