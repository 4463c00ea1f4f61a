import { put, type SagaGenerator, select } from "typed-redux-saga";
import { addToast, getPrinterRebootCompleteToast } from "../../core/toaster/toasts";
import { newId } from "../../core/uuid";
import { TASK_PRIORITY } from "../../peripherals/deviceManager/constants";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { effectResult } from "../../peripherals/deviceManager/effects";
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
import { setLastStatusCheck } from "../../peripherals/state/printers";
import { HOST_STATUS_COMMAND } from "../../peripherals/zebra/constants";
import { isValidHostStatus, parsePrinterStatus, type PrinterState } from "../../peripherals/zebra/hostStatus";
import { sendCommand } from "../../peripherals/zebra/sendCommand";
import { selectBlePrintingEnabled } from "../../state/settings/selectors";
import { derivePrinterStatus } from "./derivePrinterStatus";

/** Milliseconds. People may have to allow a USB printer first. */
const STATUS_CHECK_CONNECT_TIMEOUTS: Readonly<Record<InterfaceKey, number>> = {
  USB: 60_000,
  WiFi: WIFI_CONNECT_TIMEOUT,
  BT: BT_TIMEOUT,
  BLE: BLE_TIMEOUT,
};
const STATUS_CHECK_CONNECT_RETRIES: Readonly<Record<InterfaceKey, number>> = {
  USB: USB_CONNECT_ATTEMPTS,
  WiFi: WIFI_CONNECT_ATTEMPTS,
  BT: BT_CONNECT_ATTEMPTS,
  BLE: BLE_CONNECT_ATTEMPTS,
};

export interface StatusOutcome extends Partial<MessageResult> {
  readonly printerStatus: PrinterStatus;
  readonly printerState?: PrinterState;
  readonly err?: { readonly sendError?: unknown; readonly status?: PrinterState };
}

interface StatusCheckOptions {
  /** Before all that waits for the printer. */
  readonly forceImmediate?: boolean;
  /** Nobody is told that the printer is back: somebody is about to restart it. */
  readonly isQuiet?: boolean;
}

/** Where a printer is asked, in this order. */
export function* getDeviceInterfacesForStatusCheck({
  interfaces,
  configuredInterfaces = [],
}: PrinterDevice): SagaGenerator<readonly InterfaceKey[]> {
  const hasBle = yield* select(selectBlePrintingEnabled);
  const known = [...configuredInterfaces, ...interfaces];
  return PRINTABLE_INTERFACE_NAMES.filter(
    (key) => known.includes(key) && (hasBle || key !== INTERFACE_TYPES.BLE),
  );
}

/** Asks one printer once how it is. Never fails. */
export function* checkPrinterStatus(
  { id, printerName, printerStatus: before }: PrinterDevice,
  desiredInterfaceKeys: readonly InterfaceKey[],
  log: DeviceLog,
  { forceImmediate = false, isQuiet = false }: StatusCheckOptions = {},
): SagaGenerator<StatusOutcome> {
  const isRebooting = before === PrinterStatus.REBOOTING;
  const noAnswer = (sendError: unknown): StatusOutcome =>
    isRebooting
      ? { printerStatus: PrinterStatus.REBOOTING }
      : { printerStatus: PrinterStatus.CONNECTION_ERROR, err: { sendError } };

  const { err, res } = yield* effectResult(() =>
    sendCommand(id, HOST_STATUS_COMMAND, {
      desiredInterfaceKeys,
      printerStatus: true,
      waitForRead: true,
      log,
      jobId: newId(),
      jobType: JOB_TYPE.STATUS_CHECK,
      connectTimeout: STATUS_CHECK_CONNECT_TIMEOUTS,
      connectRetries: STATUS_CHECK_CONNECT_RETRIES,
      checkValidRead: isValidHostStatus,
      priority: forceImmediate ? TASK_PRIORITY.URGENT : TASK_PRIORITY.DEFAULT,
    }),
  );
  if (err) return noAnswer(err);
  const state = parsePrinterStatus((res?.data ?? []).join(""));
  const printerStatus = derivePrinterStatus(state);
  if (state.hasError) return { ...res, printerStatus, printerState: state, err: { status: state } };
  // An open line takes a question also when nobody is there any more.
  if (!state.canCommunicate) return noAnswer(new ErrorCode(CoreErrors.CODES.REQUEST_FAILED));
  if (isRebooting && !isQuiet)
    yield* put(addToast(getPrinterRebootCompleteToast(id, printerName ?? undefined)));
  yield* put(setLastStatusCheck());
  return { ...res, printerStatus, printerState: state };
}
