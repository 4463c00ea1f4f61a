/*
 * Asks a printer for its host status on given interfaces and turns the reply, or the lack of one,
 * into a StatusOutcome. Callers first get the usable interfaces from the selector here, then call
 * checkPrinterStatus, which runs ask and turns whatever it throws into an outcome too. In between,
 * ask looks at the printer's record in the store, because a firmware update or a restart changes
 * what silence means.
 */
import { put, type SagaGenerator, select } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { logPrinterStatus } from "../../core/logging";
import type { State } from "../../core/store/state";
import { addToast, getPrinterRebootCompleteToast } from "../../core/toaster/toasts";
import { newId } from "../../core/uuid";
import { TASK_PRIORITY } from "../../peripherals/deviceManager/constants";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { type DeviceLog, JOB_TYPE, type MessageResult } from "../../peripherals/deviceManager/messages";
import { ErrorCode } from "../../peripherals/errors/ErrorCode";
import { CoreErrors } from "../../peripherals/errors/groups";
import {
  INTERFACE_TYPES,
  type InterfaceKey,
  PRINTABLE_INTERFACE_NAMES,
} from "../../peripherals/interfaceTypes";
import {
  BLE_CONNECT_ATTEMPTS,
  BLE_TIMEOUT,
  BT_CONNECT_ATTEMPTS,
  BT_TIMEOUT,
  USB_CONNECT_ATTEMPTS,
  WIFI_CONNECT_ATTEMPTS,
  WIFI_CONNECT_TIMEOUT,
} from "../../peripherals/printers/constants";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { selectPrinterDeviceByDeviceId, setLastStatusCheck } from "../../peripherals/state/printers";
import { HOST_STATUS_COMMAND } from "../../peripherals/zebra/constants";
import {
  type HeldLabels,
  isValidHostStatus,
  parseHeldLabels,
  parsePrinterStatus,
  type PrinterState,
} from "../../peripherals/zebra/hostStatus";
import { sendCommand } from "../../peripherals/zebra/sendCommand";
import { selectFeatureToggleEnabled } from "../../state/featureToggles";
import { selectBlePrintingEnabled } from "../../state/settings/selectors";
import { checkPrinterFirmwareStatus } from "../firmware/firmwareUpdate";
import { derivePrinterStatus } from "./derivePrinterStatus";
import { isAboutToRestart } from "./restarts";

/** Milliseconds. People may have to allow a USB printer first. */
const STATUS_CHECK_CONNECT_TIMEOUTS: Readonly<Record<InterfaceKey, number>> = {
  USB: 60_000,
  WiFi: WIFI_CONNECT_TIMEOUT,
  BT: BT_TIMEOUT,
  BLE: BLE_TIMEOUT,
};
/**
 * Goes to sendCommand together with the timeouts above. The Record type demands an entry for each
 * InterfaceKey, so a new interface doesn't compile until it has one in both tables.
 */
const STATUS_CHECK_CONNECT_RETRIES: Readonly<Record<InterfaceKey, number>> = {
  USB: USB_CONNECT_ATTEMPTS,
  WiFi: WIFI_CONNECT_ATTEMPTS,
  BT: BT_CONNECT_ATTEMPTS,
  BLE: BLE_CONNECT_ATTEMPTS,
};

/**
 * Only printerStatus is there in each case. The fields of MessageResult, the state and the held
 * labels come with a readable reply, and are missing during a firmware update, during a restart
 * without an answer, and after a failure.
 */
export interface StatusOutcome extends Partial<MessageResult> {
  readonly printerStatus: PrinterStatus;
  readonly printerState?: PrinterState;
  readonly held?: HeldLabels;
  /**
   * Being set doesn't mean that the printer was silent. With status, it has answered and reports
   * an error such as missing paper; with sendError, there was no usable answer.
   */
  readonly err?: { readonly deviceId: string; readonly sendError?: unknown; readonly status?: PrinterState };
}

interface StatusCheckOptions {
  /** Asks before all other tasks that wait for the printer. */
  readonly forceImmediate?: boolean;
}

/** The interfaces on which a printer is asked, in this order. */
export const selectInterfacesForStatusCheck = (
  state: State,
  { interfaces, configuredInterfaces = [] }: PrinterDevice,
): readonly InterfaceKey[] => {
  // With the setting off, BLE is left out even if the printer was configured or found with it.
  const hasBle = selectBlePrintingEnabled(state);
  // An interface may be in both lists. Filtering the fixed list of names below gives it once, and
  // in the order of that list: neither the order here nor a duplicate matters.
  const known = [...configuredInterfaces, ...interfaces];
  return PRINTABLE_INTERFACE_NAMES.filter(
    (key) => known.includes(key) && (hasBle || key !== INTERFACE_TYPES.BLE),
  );
};

/**
 * The same choice for sagas. The state is read when the effect runs, so a changed BLE setting
 * counts from the next check on.
 */
export const getDeviceInterfacesForStatusCheck = (
  printer: PrinterDevice,
): SagaGenerator<readonly InterfaceKey[]> => select(selectInterfacesForStatusCheck, printer);

function* ask(
  printer: PrinterDevice,
  desiredInterfaceKeys: readonly InterfaceKey[],
  log: DeviceLog,
  { forceImmediate = false }: StatusCheckOptions,
): SagaGenerator<StatusOutcome> {
  const { id: deviceId, serial, printerName, printerStatus: before } = printer;
  // Read again, since the check on another interface may have found that the firmware update is over.
  const current = yield* select(selectPrinterDeviceByDeviceId, deviceId);
  const isUpdating = current?.printerStatus === PrinterStatus.UPDATING_FIRMWARE;
  // While the update goes on, the printer isn't sent the status command at all, and the outcome
  // has no err. Once the check says that it is over, the question follows at once.
  if (isUpdating && !(yield* checkPrinterFirmwareStatus(current, log)))
    return { printerStatus: PrinterStatus.UPDATING_FIRMWARE };

  const isVerbose = yield* select(selectFeatureToggleEnabled("PRINTER_STATUS_VERBOSE_LOGGING"));
  // Comes from the record that the caller passed, not from the one read again above.
  const isRebooting = before === PrinterStatus.REBOOTING;
  // Silence is expected during a restart, so the status stays REBOOTING, with no err and no log
  // entry. Otherwise it becomes a connection error that keeps its cause, from which isNotFound
  // tells whether to search for the printer.
  const noAnswer = (sendError: unknown): StatusOutcome => {
    if (isRebooting) return { printerStatus: PrinterStatus.REBOOTING };
    if (isVerbose)
      log("PRINTER_STATUS_CHECK_FAILED", { interface: desiredInterfaceKeys.join(), printer: { serial } });
    return { printerStatus: PrinterStatus.CONNECTION_ERROR, err: { sendError, deviceId } };
  };

  const jobId = newId();
  const { err, res } = yield* effectResult(() =>
    sendCommand(deviceId, HOST_STATUS_COMMAND, {
      desiredInterfaceKeys,
      printerStatus: true,
      waitForRead: true,
      log,
      jobId,
      jobType: JOB_TYPE.STATUS_CHECK,
      connectTimeout: STATUS_CHECK_CONNECT_TIMEOUTS,
      connectRetries: STATUS_CHECK_CONNECT_RETRIES,
      checkValidRead: isValidHostStatus,
      priority: forceImmediate ? TASK_PRIORITY.URGENT : TASK_PRIORITY.DEFAULT,
    }),
  );
  if (err) return noAnswer(err);
  // The reply may come in several pieces, and is parsed only as a whole. Without data this is an
  // empty text.
  const answer = (res?.data ?? []).join("");
  const status = parsePrinterStatus(answer);
  const printerStatus = derivePrinterStatus(status);
  if (isVerbose) log("PRINTER_STATUS_CHECK", { interface: res?.iface, printer: { serial }, status });
  // Comes before the test of canCommunicate and leaves early: a printer that reports an error
  // gives its state and its held labels, but neither the toast nor setLastStatusCheck below
  // follows.
  if (status.hasError) {
    log("printerStatusCheck printerStatusError", { interface: desiredInterfaceKeys[0], printerStatus });
    const held = parseHeldLabels(answer);
    return { ...res, printerStatus, printerState: status, held, err: { status, deviceId } };
  }
  // An unreadable answer counts as none: an open connection accepts a question even if the printer is gone.
  if (!status.canCommunicate) return noAnswer(new ErrorCode(CoreErrors.CODES.REQUEST_FAILED));
  // A printer that is about to restart can still answer. Without the second condition, that answer
  // would be announced as the end of the restart.
  if (isRebooting && !isAboutToRestart(deviceId))
    yield* put(addToast(getPrinterRebootCompleteToast(deviceId, printerName ?? undefined)));
  yield* put(setLastStatusCheck());
  return { ...res, printerStatus, printerState: status, held: parseHeldLabels(answer) };
}

/** Asks a printer once for its status, on one interface. Never fails. */
export function* checkPrinterStatus(
  printer: PrinterDevice,
  desiredInterfaceKeys: readonly InterfaceKey[],
  log: DeviceLog,
  options: StatusCheckOptions = {},
): SagaGenerator<StatusOutcome> {
  // Each way out of ask gives an object, so a result is enough to tell success from failure.
  const { err, res } = yield* effectResult(() => ask(printer, desiredInterfaceKeys, log, options));
  if (res) return res;
  logPrinterStatus.error("CHECK_DEVICE_STATUS_UNKNOWN_ERROR", err);
  // A failure of sendCommand has already been dealt with in ask. What arrives here went wrong
  // elsewhere and says nothing about the connection, hence UNKNOWN and not CONNECTION_ERROR.
  return { printerStatus: PrinterStatus.UNKNOWN, err: { sendError: err, deviceId: printer.id } };
}
