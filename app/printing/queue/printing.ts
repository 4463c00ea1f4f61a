/*
 * Sends the labels of a print job one at a time and tells the store and the log how it went.
 * `printing` runs `sendLabels`, which first writes the commands for the whole job and then passes
 * them in turn to `handlePrintSend`. The caller's `progress` and `times` are changed in place
 * along the way, so a later run with the same `progress` goes on after the last label sent. An
 * error on that path ends the sending and comes back to `printing`, which hands it to
 * `reportFailure`.
 */
import { call, put, type SagaGenerator, select } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { getId } from "../../core/globalId";
import { logLabels, serialiseError } from "../../core/logging";
import { TASK_PRIORITY } from "../../peripherals/deviceManager/constants";
import { describeFailure, isNotConfirmed } from "../../peripherals/deviceManager/effects";
import { JOB_TYPE, type MessageResult } from "../../peripherals/deviceManager/messages";
import { ErrorCode } from "../../peripherals/errors/ErrorCode";
import { CoreErrors } from "../../peripherals/errors/groups";
import { INTERFACE_TYPES, PRINTABLE_INTERFACE_NAMES } from "../../peripherals/interfaceTypes";
import { selectPrinterDeviceByDeviceId, synchronizePrinterStatus } from "../../peripherals/state/printers";
import { createZebraString } from "../../peripherals/zebra/labelFormat";
import { selectPrintSettings } from "../../peripherals/zebra/printSettings";
import { sendCommand } from "../../peripherals/zebra/sendCommand";
import { clock } from "../../platform/clock";
import { selectDeviceAuthState } from "../../state/auth/deviceAuth";
import { selectFeatureToggleEnabled } from "../../state/featureToggles";
import { selectBlePrintingEnabled } from "../../state/settings/selectors";
import { codeToMessage, MESSAGE_CODES } from "../messages";
import { finishedPrint, openErrorModal, sendJobError } from "../state/printerQueue";
import type { DrawnLabel } from "./drawLabels";
import {
  JOB_FAILED_REASONS,
  LABEL_ID_NOT_AVAILABLE,
  PERSON_ID_NOT_AVAILABLE,
  PRINT_JOB_EVENTS,
  PRINTER_ID_NOT_AVAILABLE,
} from "./events";
import { addOnHand } from "./onHand";
import type { LabelJob, PrintObject } from "./PrintObject";
import { handlePrintJobSucceeded, logTimeToFailure } from "./printRecords";
import { countFormats, isSent, type Progress } from "./progress";
import { logPrintPipelineBreakdown, type PrintTimes } from "./times";
import { ensurePrinterReady } from "./unpause";

/** A label could not be sent on any interface. */
class SendLabelError extends Error {
  /**
   * Without this, `name` would be the inherited "Error".
   */
  override readonly name = "SendLabelError";
}

export function* reportFailure(
  { id, numberToPrint, personId, log }: PrintObject,
  { label, printer, printerId }: LabelJob,
  error: unknown,
): SagaGenerator<void> {
  const { SEND_LABEL_ERROR, GENERAL_ERROR } = JOB_FAILED_REASONS;
  // A failed send is unwrapped again, so that the message, the serialised error and the
  // `isNotConfirmed` check see the original error. The wrapper itself only decides `reason`.
  const cause = error instanceof SendLabelError ? error.cause : error;
  const printerName = printer.printerName ?? printer.name ?? undefined;
  const fields = {
    jobId: id,
    labelName: label.name,
    labelId: getId(label.id) || LABEL_ID_NOT_AVAILABLE,
    numberToPrint,
    personId: personId ?? PERSON_ID_NOT_AVAILABLE,
    printerName,
    printerId: printer.databaseId ?? PRINTER_ID_NOT_AVAILABLE,
    printerSerial: printer.serial,
    printerFirmware: printer.firmware,
    reason: error instanceof SendLabelError ? SEND_LABEL_ERROR : GENERAL_ERROR,
    errorMessage: describeFailure(cause),
    "%error": JSON.stringify(serialiseError(cause)),
  };
  log(PRINT_JOB_EVENTS.LABEL_PRINT_JOB_FAILED, fields);
  const code = isNotConfirmed(cause) ? MESSAGE_CODES.NOT_CONFIRMED : MESSAGE_CODES.GENERAL_ERROR;
  yield* put(sendJobError(id, codeToMessage(code, printerName), code, printerName, printerId, printer.id));
  yield* put(openErrorModal());
  // Its last answer may be a minute old, and the next label would go there, too.
  yield* put(synchronizePrinterStatus(printer.id));
  // A failure to save this is only logged. If it were thrown, `printing` would end before it logs
  // the times.
  const { err } = yield* effectResult(() => logTimeToFailure(printer.id, fields));
  if (err) logLabels.error("FIRST_PRINT_FAILURE_NOT_SAVED", err);
}

/** Writes the commands of a label, also for a printer that has neither a stock of its own nor one of its size. */
function* createCommands(job: DrawnLabel, numberToPrint?: number): SagaGenerator<string> {
  // Looked up in the store by id. If the printer is missing there or has no `configuredPrinter`,
  // the run ends before it sends anything, because all commands are written beforehand.
  const printer = yield* select(selectPrinterDeviceByDeviceId, job.printer.id);
  if (!printer?.configuredPrinter) throw new ErrorCode(CoreErrors.CODES.DEVICE_NOT_FOUND);
  const { deviceId } = yield* select(selectDeviceAuthState);
  // The order of the spread matters: a print setting named `deviceId` would replace the one above
  // it, while `shouldAlwaysSendLength` comes last and so is decided by the toggle alone.
  return createZebraString({ ...job, numberToPrint }, printer, {
    deviceId,
    ...(yield* select(selectPrintSettings, printer)),
    shouldAlwaysSendLength: yield* select(selectFeatureToggleEnabled("MOBILE_ZPL_ALWAYS_SEND_LENGTH")),
  }).build();
}

function* handlePrintSend(
  { id: jobId, log }: PrintObject,
  { printer }: LabelJob,
  body: string,
  times: PrintTimes,
): SagaGenerator<MessageResult | undefined> {
  // Runs before each label and outside `effectResult`, so an error from here is not wrapped and is
  // reported as `GENERAL_ERROR`, not as `SEND_LABEL_ERROR`.
  yield* ensurePrinterReady(printer);
  const hasBle = yield* select(selectBlePrintingEnabled);
  times.mark("transferStart");
  const { err, res } = yield* effectResult(() =>
    sendCommand(printer.id, body, {
      desiredInterfaceKeys: PRINTABLE_INTERFACE_NAMES.filter((key) => hasBle || key !== INTERFACE_TYPES.BLE),
      jobId,
      jobType: JOB_TYPE.PRINT_JOB,
      log,
      priority: TASK_PRIORITY.HIGH,
    }),
  );
  // `effectResult` returns the error as a value, so the end of the transfer is marked for a failed
  // send too.
  times.mark("transferEnd");
  if (err) throw new SendLabelError("Failed to send job to printer", { cause: err });
  times.note({ interfaces: res?.iface });
  return res;
}

/** Sends the remaining labels. An error says which label has failed. */
function* sendLabels(
  printObject: PrintObject,
  jobs: readonly DrawnLabel[],
  times: PrintTimes,
  progress: Progress,
): SagaGenerator<void> {
  const { isCollated, numberToPrint, message, countsAsOnHand } = printObject;
  const commands: string[] = [];
  // A `message` given with the job is sent as it is for each label. In collated jobs the command
  // gets no number of copies, since the loop below sends it once per set; otherwise one send asks
  // for all copies.
  for (const job of jobs)
    commands.push(message ?? (yield* createCommands(job, isCollated ? undefined : numberToPrint)));
  const formats = countFormats(printObject);
  let iface: MessageResult["iface"] | undefined;
  while (progress.sent.length < formats) {
    // With 3 labels in 2 collated sets there are 6 sends. After 4 of them this is 4 % 3 = 1, the
    // second label of the second set.
    const at = progress.sent.length % jobs.length;
    const job = jobs[at];
    if (!job) break;
    const result = yield* handlePrintSend(printObject, job, commands[at] ?? "", times);
    // Counted only once the send has succeeded, so a label whose send throws stays the next one
    // due.
    progress.sent.push(clock.now());
    // Must follow the push, as `isSent` counts this send too. With 3 labels in 2 collated sets the
    // first label passes at send 4 (4 > 6 - 3 + 0) but not at send 1, so its copies are added
    // once, all together.
    if (countsAsOnHand && isSent(printObject, progress, at))
      yield* call(addOnHand, [job.label], numberToPrint);
    iface = result?.iface;
  }
  times.mark("end");
  yield* put(finishedPrint({ ...printObject, profiler: times.profiler, iface }));
}

/** Prints a job, and reports the result in the queue. */
export function* printing(
  printObject: PrintObject,
  jobs: readonly DrawnLabel[],
  times: PrintTimes,
  progress: Progress,
): SagaGenerator<void> {
  const { err } = yield* effectResult(() => sendLabels(printObject, jobs, times, progress));
  if (err) {
    times.mark("end");
    const json = JSON.stringify(
      jobs.map(({ label, printer }) => ({
        label: { id: label.id, name: label.name },
        printer: { id: printer.id, serial: printer.serial, name: printer.name },
      })),
    );
    logLabels.error("ErrorCreatingPrinterCommand", err, { json });
    // `progress` still points at the label whose send threw. For a job without labels the index is
    // NaN, so there is nothing to report.
    const failed = jobs[progress.sent.length % jobs.length];
    if (failed) yield* reportFailure(printObject, failed, err);
  } else {
    printObject.log(PRINT_JOB_EVENTS.LABEL_PRINT_JOB_SUCCESS, { jobId: printObject.id });
    yield* handlePrintJobSucceeded(printObject);
  }
  logPrintPipelineBreakdown(printObject, times.profiler);
}
