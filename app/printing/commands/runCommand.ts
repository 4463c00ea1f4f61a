/*
 * Carries out one command on one printer, from the dispatched action to the outcome that people
 * see. The printer is looked up first, then asked for its status, and only then does the command
 * go out. The steps in between report trouble by throwing, and handleDirectPrinterCommand turns
 * what it catches into a log entry, a queue error, the error modal and a sendError event. A
 * restart command runs inside restarting, and the error paths put a status back in its place.
 */
import { put, type SagaGenerator } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { type LogFields, logLabels, serialiseError } from "../../core/logging";
import { getErrorMessage } from "../../core/text/errorMessage";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { identifyDevice } from "../../peripherals/deviceManager/identifyDevice";
import { describeMessages } from "../../peripherals/deviceManager/messages";
import { ErrorCode } from "../../peripherals/errors/ErrorCode";
import { CoreErrors } from "../../peripherals/errors/groups";
import { hex2Str } from "../../peripherals/hexText";
import {
  getInterfaceKey,
  type InterfaceType,
  InterfaceTypes,
  PRINTABLE_INTERFACE_NAMES,
} from "../../peripherals/interfaceTypes";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { updateDevice } from "../../peripherals/state/deviceManager";
import type { PrinterCommand, sendPrinterCommand } from "../../peripherals/state/printerCommands";
import {
  ALIGNMENT_LABEL,
  CALIBRATE,
  HOST_STATUS_COMMAND,
  RESET_COMMAND,
  RESET_DEVICE,
  SET_PRINT_WIDTH_VAR,
  TEST_PRINT,
} from "../../peripherals/zebra/constants";
import { ETX } from "../../peripherals/zebra/framing";
import { setWidthVar } from "../../peripherals/zebra/operations";
import { sendCommand } from "../../peripherals/zebra/sendCommand";
import { calibrate, printAlignmentLabel, testPrint } from "../../peripherals/zebra/testPrints";
import { codeToMessage, type MessageCode } from "../messages";
import { finishedPrint, openErrorModal, printError, sendJobError } from "../state/printerQueue";
import { checkSinglePrinterStatus } from "../status/checkSinglePrinterStatus";
import { restarting } from "../status/restarts";
import { tellTestPrinted } from "../status/tellPrinted";
import { canRunCommand, codeFromStatus } from "./rules";

/** The printer's state does not allow the command. */
class RefusedCommand extends Error {
  override readonly name = "RefusedCommand";
  constructor(readonly code: MessageCode) {
    super(code);
  }
}

/**
 * Falls back only on null or undefined, so an empty printerName is kept and codeToMessage then
 * picks its text without a name.
 */
const nameOf = ({ printerName, name }: PrinterDevice): string | undefined => printerName ?? name ?? undefined;

/**
 * Matches commands that the printer answers. All others must not wait for an answer, or they would be sent again
 * without one.
 */
const ASKS = /getvar|[~^]H|\{\}/;

/** Tells whether the answer to a question is complete. A status has three frames, other answers have one. */
const isWholeAnswerTo = (question: string) => {
  // Undefined leaves the option unset: a getvar question, for example, waits for an answer but
  // brings no test of its own for completeness.
  if (!question.includes("~H")) return undefined;
  const frames = question === HOST_STATUS_COMMAND ? 3 : 1;
  // The pieces are joined before decoding, so that an answer is judged as a whole however it was
  // cut up. Splitting at n ETX marks gives n + 1 parts: a status with two frames so far gives 3,
  // which is not more than 3, and the third frame makes it 4.
  return (pieces: readonly string[]): boolean => hex2Str(pieces.join("")).split(ETX).length > frames;
};

/** Runs a command. `way` is the interface on which the printer has just answered. */
function* carryOut(
  deviceId: string,
  { commandType, printer, eventCallback }: PrinterCommand,
  way: InterfaceType,
): SagaGenerator<void> {
  // The entries are functions, so building the table sends nothing and only the one looked up
  // runs. Any other command finds undefined here and is sent as it stands.
  const named = {
    [SET_PRINT_WIDTH_VAR]: () => setWidthVar(deviceId, printer, getInterfaceKey(way)),
    [TEST_PRINT]: () => testPrint(deviceId, printer, logLabels),
    [CALIBRATE]: () => calibrate(deviceId, logLabels),
    [ALIGNMENT_LABEL]: () => printAlignmentLabel(deviceId, logLabels),
  }[commandType];
  if (named) {
    const data = yield* named();
    // These operations are not given the callback, so completion is reported here. If one throws,
    // this is skipped and the caller's error path sends sendError instead.
    eventCallback?.({ event: { name: "sendCompleted", data } });
  } else {
    // The caller gets the result from the send itself.
    const options = {
      eventCallback,
      waitForRead: ASKS.test(commandType),
      isWholeAnswer: isWholeAnswerTo(commandType),
    };
    yield* effectResult(() => sendCommand(deviceId, commandType, options));
  }
}

const codeOf = (error: unknown): MessageCode => {
  // A refusal brings its own code. Of the rest, only a failed connection is told apart, and
  // anything unknown becomes GENERAL_ERROR.
  if (error instanceof RefusedCommand) return error.code;
  const isConnection = error instanceof ErrorCode && error.code === CoreErrors.CODES.CONNECT_FAILED;
  return isConnection ? "PRINTER_NOT_CONNECTED" : "GENERAL_ERROR";
};

/**
 * Errors that are logged under a fixed short name instead of in serialised form.
 */
const PLAIN_CODES: ReadonlyMap<string, string> = new Map([
  [CoreErrors.CODES.CONNECT_FAILED, "CONNECT_FAILED"],
  [CoreErrors.CODES.SEND_FAILED, "SEND_FAILED"],
]);

const describe = (error: unknown): LogFields => {
  if (error instanceof RefusedCommand) return { "%error": error.code };
  // False for a foreign error and undefined for an ErrorCode outside the map. Both go on to the
  // serialised form below.
  const code = error instanceof ErrorCode && PLAIN_CODES.get(error.code);
  if (code) return { "%error": code, errorMessage: getErrorMessage(error) };
  return { "%error": JSON.stringify(serialiseError(error)), errorMessage: getErrorMessage(error) };
};

/**
 * RESET_COMMAND must match exactly, while RESET_DEVICE also counts as a part of a longer command.
 */
const restarts = ({ commandType }: PrinterCommand): boolean =>
  commandType === RESET_COMMAND || commandType.includes(RESET_DEVICE);

/**
 * Restores a printer's status after a restart command that has not arrived: the status says already that it restarts.
 */
function* takeBackRestart(
  command: PrinterCommand,
  deviceId: string,
  printerStatus: PrinterStatus,
): SagaGenerator<void> {
  if (restarts(command)) yield* put(updateDevice(deviceId, { printerStatus }));
}

function* handleDirectPrinterCommand(device: PrinterDevice, command: PrinterCommand): SagaGenerator<void> {
  const { commandType, printer, options, eventCallback, printerId } = command;
  // Both defaults hold when the check fails before it gives anything: the log then names Wifi, and
  // a restart is taken back to CONNECTION_ERROR.
  let way: InterfaceType = InterfaceTypes.Wifi;
  let printerStatus: PrinterStatus = PrinterStatus.CONNECTION_ERROR;
  const { err } = yield* effectResult(function* () {
    const { printerState, iface, ...status } = yield* checkSinglePrinterStatus(device.id);
    way = iface ?? way;
    // A status counts only together with a state reported by the printer. The parentheses are
    // needed, since a statement that begins with a brace would be read as a block.
    if (printerState) ({ printerStatus } = status);
    // Force skips the two refusals but not the status check, which also supplies the interface for
    // carryOut.
    if (!options.force) {
      if (!printerState) throw new Error("The printer does not say how it is");
      // With paper out, the lid closed and the printer reachable, CALIBRATE passes although
      // hasError is set. With the lid open it is refused as PRINTER_LID_OPEN.
      if (!canRunCommand(printerState, commandType)) throw new RefusedCommand(codeFromStatus(printerState));
    }
    yield* carryOut(device.id, command, way);
  });
  if (!err) {
    yield* put(finishedPrint({}));
    if (commandType === TEST_PRINT) yield* tellTestPrinted(device.id);
    return;
  }
  logLabels("handleDirectPrinterCommand error", {
    ...describe(err),
    commandType: describeMessages([{ body: commandType }]),
    printer: { id: printer.id, serial: printer.serial, name: nameOf(printer) },
    errorInterface: way,
  });
  // Uses the status read before the command was sent, because the record may by now hold the one
  // set for the restart.
  yield* takeBackRestart(command, device.id, printerStatus);
  const code = codeOf(err);
  const message = codeToMessage(code, nameOf(printer));
  yield* put(sendJobError(undefined, message, code, nameOf(printer), printerId, device.id));
  yield* put(openErrorModal());
  // The listener gets the same text as the queue, with the original error kept as its cause.
  eventCallback?.({ event: { name: "sendError", error: new Error(message, { cause: err }) } });
}

function* findAndCarryOut(command: PrinterCommand): SagaGenerator<void> {
  const { printer, printerId, eventCallback } = command;
  const search = {
    desiredInterfaceKeys: PRINTABLE_INTERFACE_NAMES,
    // A device that is known but has no printable interface does not end the search.
    returnCondition: ({ interfaces }: PrinterDevice) =>
      interfaces.some((key) => PRINTABLE_INTERFACE_NAMES.includes(key)),
  };
  const { err, res: device } = yield* effectResult(() => identifyDevice(printer, search));
  // A failed search and one that finds nothing take the same path below. They differ only in the
  // log.
  if (device) {
    yield* handleDirectPrinterCommand(device, command);
    return;
  }
  logLabels("sendDirectPrinterCommand error", { "%error": err ? getErrorMessage(err) : "No Device" });
  // No device was found, so the id comes from the command. No status was read either, which leaves
  // CONNECTION_ERROR as the one to set.
  yield* takeBackRestart(command, printer.id, PrinterStatus.CONNECTION_ERROR);
  const message = codeToMessage("PRINTER_UNAVAILABLE", nameOf(printer));
  yield* put(printError(undefined, message, "PRINTER_UNAVAILABLE", nameOf(printer), printerId, "No Device"));
  yield* put(openErrorModal());
  eventCallback?.({ event: { name: "sendError", error: new Error(message) } });
}

/** Finds the printer, checks its status, and sends the command. */
export function* sendDirectPrinterCommand({
  payload: command,
}: ReturnType<typeof sendPrinterCommand>): SagaGenerator<void> {
  const step = () => findAndCarryOut(command);
  // The conditional binds tighter than yield*, so whichever generator it picks is the one run. The
  // step is passed uncalled, which leaves it to restarting to begin it.
  yield* restarts(command) ? restarting(command.printer.id, step) : step();
}
