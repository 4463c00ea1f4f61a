import type { SagaGenerator } from "typed-redux-saga";
import { effectResult, type Outcome } from "../../core/async/effectResult";
import { within } from "../../core/async/within";
import { ONE_DAY_IN_SECONDS, ONE_HOUR_IN_SECONDS, ONE_MINUTE_IN_SECONDS } from "../../core/time";
import { t } from "../../core/translator";
import { systemAlert } from "../../platform/alert";
import { TASK_PRIORITY } from "../deviceManager/constants";
import type { SendOptions } from "../deviceManager/send";
import { hexArrayToString } from "../hexText";
import { INTERFACE_TYPES, type InterfaceKey, PRINTABLE_INTERFACE_NAMES } from "../interfaceTypes";
import type { PrinterFields } from "../printers/PrinterFields";
import {
  BLE_RESET_COMMAND,
  BLE_RESET_TIMEOUT,
  GET_BLUETOOTH_RECONNECT,
  GET_IP_ADDRESS,
  GET_IP_ATTEMPTS,
  GET_IP_TIMEOUT,
  GET_MIRROR_LAST_ERROR,
  GET_NETWORK_NAME,
  GET_SIGNAL_STRENGTH,
  GET_UPTIME,
  getUpdatePrinterFirmwareCommand,
  IP_ACTIVE_NETWORK,
  RESET_COMMAND,
  RESET_DEVICE,
  SET_PORT_ALTERNATE,
  UNPAUSE,
} from "./constants";
import { getLabelDimensionsFromPrinter } from "./measures";
import { sendCommand } from "./sendCommand";
import { getFullReport, getHostQuery, getPrinterDetails, getPrinterDPI } from "./settings";
import { setVar } from "./SGD";
import { calibrate, printAlignmentLabel, testPrint, testPrintSendOverInterface } from "./testPrints";

const { BLE, BT, WIFI } = INTERFACE_TYPES;
const onPrintable: SendOptions = { desiredInterfaceKeys: PRINTABLE_INTERFACE_NAMES };
const onWifi: SendOptions = { desiredInterfaceKeys: [WIFI] };

// Operations that change something at a printer.

export function* unpause(deviceId: string): SagaGenerator<void> {
  yield* sendCommand(deviceId, UNPAUSE, { ...onPrintable, priority: TASK_PRIORITY.URGENT });
}

export const resetPrinter = (deviceId: string): SagaGenerator<Outcome> =>
  effectResult(() => sendCommand(deviceId, RESET_COMMAND, onPrintable));

export function* bleReset(deviceId: string): SagaGenerator<void> {
  const step = () => sendCommand(deviceId, BLE_RESET_COMMAND, onPrintable);
  const sent = yield* within(BLE_RESET_TIMEOUT, () => effectResult(step));
  if (!sent) throw new Error("timeout");
  if (sent.err) throw sent.err;
}

export function* sendFirmwareUpdate(deviceId: string, target: string): SagaGenerator<void> {
  yield* sendCommand(deviceId, getUpdatePrinterFirmwareCommand(target), onWifi);
}

/** Sets the width of labels at the printer. A failure doesn't matter, since every label sets it too. */
export function* setWidthVar(
  deviceId: string,
  printer: Pick<PrinterFields, "dpi" | "labelSize">,
  iface: InterfaceKey,
): SagaGenerator<void> {
  const command = setVar("ezpl.print_width", getLabelDimensionsFromPrinter(printer).widthPx);
  yield* effectResult(() => sendCommand(deviceId, command, { desiredInterfaceKeys: [iface] }));
}

// Operations that read one value from a printer.

function* read(deviceId: string, question: string, options: SendOptions): SagaGenerator<Outcome<string>> {
  const reading = { printerStatus: true, waitForRead: true, ...options };
  const { err, res } = yield* effectResult(() => sendCommand(deviceId, question, reading));
  return err ? { err } : { res: hexArrayToString(res?.data) };
}

const getActiveNetwork = (deviceId: string, iface: InterfaceKey): SagaGenerator<Outcome<string>> =>
  read(deviceId, IP_ACTIVE_NETWORK, { desiredInterfaceKeys: [iface] });

/**
 * Changes the printer's port, which takes effect after a restart. The command is only sent to a printer that answers:
 * an open connection accepts it even when the printer is switched off, which would then be looked for at the wrong
 * port.
 */
export function* updatePort(deviceId: string, port: number | string): SagaGenerator<Outcome> {
  const { err = "no data", res } = yield* getActiveNetwork(deviceId, WIFI);
  if (!res) return { err };
  return yield* effectResult(() => sendCommand(deviceId, SET_PORT_ALTERNATE(port) + RESET_DEVICE, onWifi));
}

export const getSignalStrength = (deviceId: string): SagaGenerator<Outcome<string>> =>
  read(deviceId, GET_SIGNAL_STRENGTH, onPrintable);

/** Gives the seconds since the printer was switched on. Old printers don't tell. */
export function* getUptime(deviceId: string): SagaGenerator<Outcome<number>> {
  const isWholeAnswer = (pieces: readonly string[]) => /".*"/.test(hexArrayToString(pieces));
  const { err = "no data", res = "" } = yield* read(deviceId, GET_UPTIME, { ...onPrintable, isWholeAnswer });
  const [, ...parts] = /(\d+) days? (\d+) hours? (\d+) mins? (\d+) secs?/.exec(res) ?? [];
  if (parts.length === 0) return { err };
  const [days = 0, hours = 0, minutes = 0, seconds = 0] = parts.map(Number);
  return {
    res: days * ONE_DAY_IN_SECONDS + hours * ONE_HOUR_IN_SECONDS + minutes * ONE_MINUTE_IN_SECONDS + seconds,
  };
}

/** Asks a printer that is being set up for its place in the network. It can only be reached over Bluetooth then. */
function* readOverBluetooth(deviceId: string, question: string): SagaGenerator<Outcome<string>> {
  const { err, res } = yield* read(deviceId, question, {
    desiredInterfaceKeys: [BT, BLE],
    connectTimeout: { BLE: GET_IP_TIMEOUT, BT: GET_IP_TIMEOUT },
    connectRetries: { BLE: GET_IP_ATTEMPTS, BT: GET_IP_ATTEMPTS },
  });
  if (err) return { err };
  return res ? { res: res.replaceAll('"', "") } : { err: "no data" };
}

export const getIpAddress = (deviceId: string): SagaGenerator<Outcome<string>> =>
  readOverBluetooth(deviceId, GET_IP_ADDRESS);

export const getNetworkName = (deviceId: string): SagaGenerator<Outcome<string>> =>
  readOverBluetooth(deviceId, GET_NETWORK_NAME);

/** Shows people the answer in a dialog of the system. */
function* readAndShow(
  title: string,
  deviceId: string,
  question: string,
  options: SendOptions,
): SagaGenerator<Outcome<string>> {
  const outcome = yield* read(deviceId, question, options);
  if (outcome.res !== undefined) systemAlert.show(title, outcome.res);
  return outcome;
}

const bluetoothReconnectStatus = (deviceId: string): SagaGenerator<Outcome<string>> =>
  readAndShow(t("Reconnect status"), deviceId, GET_BLUETOOTH_RECONNECT, onPrintable);

/** Why the printer could not fetch its firmware. */
export const getMirrorLastError = (deviceId: string): SagaGenerator<Outcome<string>> =>
  readAndShow(t("Firmware update error"), deviceId, GET_MIRROR_LAST_ERROR, onWifi);

/** The operations by name, for the developer tools. */
export const zebraOperations = {
  bleReset,
  bluetoothReconnectStatus,
  calibrate,
  getActiveNetwork,
  getFullReport,
  getHostQuery,
  getIpAddress,
  getMirrorLastError,
  getNetworkName,
  getPrinterDPI,
  getPrinterDetails,
  getSignalStrength,
  getUptime,
  printAlignmentLabel,
  resetPrinter,
  sendFirmwareUpdate,
  setWidthVar,
  testPrint,
  testPrintSendOverInterface,
  unpause,
  updatePort,
} as const;
