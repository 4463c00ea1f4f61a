/*
 * Reads a printer's identity over the given interfaces, in two strengths. getZebraHostIdent lets a
 * failed send reach its caller, which can then try again later. getPrinterCurrentFirmware builds
 * on it and turns failure into undefined, for callers that expect the printer to be away for a
 * while.
 */
import type { SagaGenerator } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { newUuid } from "../../core/uuid";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import type { DeviceLog } from "../../peripherals/deviceManager/messages";
import type { InterfaceKey } from "../../peripherals/interfaceTypes";
import {
  BT_CONNECT_ATTEMPTS,
  BT_TIMEOUT,
  USB_CONNECT_ATTEMPTS,
  USB_TIMEOUT,
  WIFI_CONNECT_ATTEMPTS,
  WIFI_CONNECT_TIMEOUT,
} from "../../peripherals/printers/constants";
import { HOST_IDENT_COMMAND } from "../../peripherals/zebra/constants";
import {
  type HostIdent,
  isValidFirmware,
  isValidHostInfo,
  parseHostIdent,
} from "../../peripherals/zebra/hostIdent";
import { sendCommand } from "../../peripherals/zebra/sendCommand";

/** Asks a printer for its model and firmware. Fails if it doesn't answer. */
export function* getZebraHostIdent(
  { id }: Pick<PrinterDevice, "id">,
  desiredInterfaceKeys: readonly InterfaceKey[],
  log: DeviceLog,
): SagaGenerator<HostIdent | undefined> {
  // Time limits and numbers of attempts are set for each kind of interface, and each question gets
  // a job id of its own.
  const answer = yield* sendCommand(id, HOST_IDENT_COMMAND, {
    desiredInterfaceKeys,
    waitForRead: true,
    log,
    jobId: newUuid(),
    jobType: "PRINTER_HOST_IDENT",
    connectTimeout: { USB: USB_TIMEOUT, WiFi: WIFI_CONNECT_TIMEOUT, BT: BT_TIMEOUT },
    connectRetries: { USB: USB_CONNECT_ATTEMPTS, WiFi: WIFI_CONNECT_ATTEMPTS, BT: BT_CONNECT_ATTEMPTS },
    checkValidRead: isValidHostInfo,
  });
  // Without an answer the parser gets an empty list.
  return parseHostIdent(answer?.data ?? []);
}

/** The printer's firmware version. Undefined without a valid answer. */
export function* getPrinterCurrentFirmware(
  printer: Pick<PrinterDevice, "id">,
  desiredInterfaceKeys: readonly InterfaceKey[],
  log: DeviceLog,
): SagaGenerator<string | undefined> {
  // The error is dropped on purpose of the return type: no answer and an invalid version both give
  // undefined. checkPrinterFirmwareStatus relies on this, as it takes undefined for neither the
  // new firmware nor the old.
  const { res } = yield* effectResult(() => getZebraHostIdent(printer, desiredInterfaceKeys, log));
  return isValidFirmware(res?.firmware) ? res?.firmware : undefined;
}
