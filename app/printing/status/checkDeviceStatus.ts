import { put, type SagaGenerator, select } from "typed-redux-saga";
import { within } from "../../core/async/within";
import { RemoteConsoleManager } from "../../core/logging/RemoteConsoleManager";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { CoreErrors } from "../../peripherals/errors/groups";
import { INTERFACE_TYPES, type InterfaceKey } from "../../peripherals/interfaceTypes";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { updateDevice } from "../../peripherals/state/deviceManager";
import { selectPrinterDeviceByDeviceId } from "../../peripherals/state/printers";
import type { HeldLabels, PrinterState } from "../../peripherals/zebra/hostStatus";
import { clock } from "../../platform/clock";
import {
  checkPrinterStatus,
  getDeviceInterfacesForStatusCheck,
  type StatusOutcome,
} from "./checkPrinterStatus";
import { getDistance, PrinterStatusStore } from "./printerStatusStore";
import { isAboutToRestart } from "./restarts";

export interface StatusCheckResult {
  readonly deviceId: string;
  readonly databaseId?: string;
  readonly printerStatus: PrinterStatus;
  readonly printerState?: PrinterState;
  /** Missing if the printer has not answered. */
  readonly held?: HeldLabels;
  // The interfaces on which the printer was asked, in this order.
  readonly interfacesChecked: readonly InterfaceKey[];
  readonly successfulInterfaces: readonly InterfaceKey[];
  readonly failedInterfaces: readonly InterfaceKey[];
  /** The interfaces on which the printer has to be looked for. */
  readonly shouldRunDiscoveryInterfaces: readonly InterfaceKey[];
}

interface Options {
  /** Asks the printer even if it was asked a moment ago. */
  readonly forced?: boolean;
}

/** The interfaces on which it is time to ask. */
function* getInterfacesToCheck(
  printer: PrinterDevice,
  forced: boolean,
): SagaGenerator<readonly InterfaceKey[]> {
  const keys = yield* getDeviceInterfacesForStatusCheck(printer);
  const { serial = "" } = printer;
  const isDue = (key?: InterfaceKey) =>
    getDistance(PrinterStatusStore.getLastReadingTime(serial ?? "", key)) >
    PrinterStatusStore.getStatusCheckInterval(key);
  if (forced) return keys;
  return isDue() ? keys.filter(isDue) : [];
}

export const isNotFound = ({ err }: StatusOutcome): boolean =>
  (err?.sendError as { readonly code?: unknown } | undefined)?.code === CoreErrors.CODES.DEVICE_NOT_FOUND;

/** Whether an answer has to be ignored, because the printer was told to restart before or while it was asked. */
export function* isOverruled({ id, printerStatus: before }: PrinterDevice): SagaGenerator<boolean> {
  const now = (yield* select(selectPrinterDeviceByDeviceId, id))?.printerStatus;
  const isNews = now !== before;
  if (now === PrinterStatus.REBOOTING) return isNews || isAboutToRestart(id);
  return isNews && now === PrinterStatus.UPDATING_FIRMWARE;
}

/** Whether the printer has answered on another interface, which it isn't time to ask again. So it is there. */
function* hasAnsweredElsewhere(
  printer: PrinterDevice,
  checked: readonly InterfaceKey[],
): SagaGenerator<boolean> {
  const keys = yield* getDeviceInterfacesForStatusCheck(printer);
  return keys.some(
    (key) => !checked.includes(key) && !PrinterStatusStore.wasSilent(printer.serial ?? "", key),
  );
}

/** Asks for the status on one interface after the other, until the printer answers. */
export function* checkDeviceStatus(
  printer: PrinterDevice,
  { forced = false }: Options = {},
): SagaGenerator<StatusCheckResult> {
  const serial = printer.serial ?? "";
  const tell = (...args: readonly unknown[]) =>
    RemoteConsoleManager.logNew({ tags: ["printerStatusCheck", serial], args });
  const keys = yield* getInterfacesToCheck(printer, forced);
  const forceImmediate = PrinterStatusStore.hasExceededMaxAgeThreshold(serial);
  // Logged only if there was something to check: this runs each second, and would hide all other entries.
  if (keys.length > 0) {
    tell(`checkInterfaces: ${keys.join(", ")}`);
    tell(`shouldRunImmediate: ${forceImmediate}`);
  }
  const checked: InterfaceKey[] = [];
  const successful: InterfaceKey[] = [];
  const failed: InterfaceKey[] = [];
  const lost: InterfaceKey[] = [];
  let last: StatusOutcome | undefined;
  for (const key of keys) {
    const startTime = clock.now();
    checked.push(key);
    const outcome = yield* within(PrinterStatusStore.getStatusCheckTimeout(key), () =>
      checkPrinterStatus(printer, [key], () => undefined, { forceImmediate }),
    );
    if (!outcome) {
      PrinterStatusStore.recordTimeout(serial, key, clock.now() - startTime);
      continue;
    }
    tell("result", outcome);
    last = outcome;
    const { printerStatus } = outcome;
    PrinterStatusStore.recordReading(serial, key, { printerStatus, startTime, endTime: clock.now() });
    if (printerStatus !== PrinterStatus.CONNECTION_ERROR) {
      successful.push(key);
      break;
    }
    failed.push(key);
    if (isNotFound(outcome) && key !== INTERFACE_TYPES.USB) lost.push(key);
  }
  const isSilent = last?.printerStatus === PrinterStatus.CONNECTION_ERROR;
  if (isSilent && (yield* hasAnsweredElsewhere(printer, checked))) last = undefined;
  if (last && !(yield* isOverruled(printer)))
    yield* put(updateDevice(printer.id, { printerStatus: last.printerStatus }));
  return {
    deviceId: printer.id,
    databaseId: printer.databaseId,
    printerStatus: last?.printerStatus ?? printer.printerStatus ?? PrinterStatus.UNKNOWN,
    printerState: last?.printerState,
    held: last?.held,
    interfacesChecked: checked,
    successfulInterfaces: successful,
    failedInterfaces: failed,
    shouldRunDiscoveryInterfaces: lost,
  };
}
