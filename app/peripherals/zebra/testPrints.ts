import { all, type SagaGenerator, select } from "typed-redux-saga";
import { effectResult, type Step } from "../../core/async/effectResult";
import { serialiseError } from "../../core/logging";
import { getErrorMessage } from "../../core/text/errorMessage";
import { selectBlePrintingEnabled } from "../../state/settings/selectors";
import type { DeviceDescription } from "../deviceManager/devices";
import type { DeviceLog, MessageResult } from "../deviceManager/messages";
import {
  DEFAULT_INTERFACE_ORDER,
  INTERFACE_TYPES,
  type InterfaceKey,
  InterfaceTypes,
  READABLE_INTERFACE_NAMES,
} from "../interfaceTypes";
import { deviceById } from "../state/devices";
import { createCommandsForAlignmentImage } from "./alignmentLabel";
import { CALIBRATION_MESSAGE, LINE_BREAK } from "./constants";
import type { LabelPrinter } from "./labelFormat";
import { selectPrintSettings } from "./printSettings";
import { sendCommand } from "./sendCommand";
import { testMessage } from "./testMessage";

// Test prints and calibration, by which people see whether a printer works.

type TestedPrinter = Pick<DeviceDescription, "name" | "printerName" | "serial" | "labelSize" | "dpi">;

/**
 * Removes the two characters that begin a command inside a label, since people may use them in the names of printers.
 */
const withoutCommands = (text: string): string => text.replace(/[\^~]/g, " ");

export function* testPrintSendOverInterface(
  deviceId: string,
  printer: TestedPrinter,
  iface: InterfaceKey,
  connectivity: string | undefined,
  log: DeviceLog,
): SagaGenerator<void> {
  if (iface === INTERFACE_TYPES.BLE && !(yield* select(selectBlePrintingEnabled))) return;
  const isCable = iface === INTERFACE_TYPES.WIFI && connectivity === InterfaceTypes.Ethernet;
  const { serial, labelSize } = printer;
  // A search gives the printer its number as a name.
  const name = printer.printerName || printer.name;
  const about = [name === serial ? "" : name, serial, labelSize].map((text) => withoutCommands(text ?? ""));
  const lines = [
    `Kevra test print over ${isCable ? "Ethernet" : READABLE_INTERFACE_NAMES[iface]}`,
    ...about.filter(Boolean),
  ];
  const body = testMessage(`${lines.join(LINE_BREAK)}\n`, printer);
  yield* sendCommand(deviceId, body, { desiredInterfaceKeys: [iface] });
  log("TestPrint", { deviceId, interface: iface });
}

/** One label over each interface on which the printer was found, so that people see which of them work. */
export function* testPrint(deviceId: string, printer: TestedPrinter, log: DeviceLog): SagaGenerator<void> {
  const { interfaces = [], connectivity } = (yield* select(deviceById, deviceId)) ?? {};
  yield* all(
    DEFAULT_INTERFACE_ORDER.filter((key) => interfaces.includes(key)).map((key) =>
      testPrintSendOverInterface(deviceId, printer, key, connectivity, log),
    ),
  );
}

/** Logs a failure and passes it on. */
function* noting<Result>(
  name: string,
  deviceId: string,
  log: DeviceLog,
  step: Step<Result>,
): SagaGenerator<Result> {
  const { err, res } = yield* effectResult(step);
  if (!err) return res as Result;
  log(name, {
    deviceId,
    "%error": JSON.stringify(serialiseError(err)),
    errorMessage: getErrorMessage(err),
  });
  throw err;
}

export function* printAlignmentLabel(
  deviceId: string,
  log: DeviceLog,
): SagaGenerator<MessageResult | undefined> {
  const printer: LabelPrinter = (yield* select(deviceById, deviceId)) ?? {};
  const { mediaType } = yield* select(selectPrintSettings, printer);
  const body = createCommandsForAlignmentImage(printer, mediaType);
  return yield* noting("Alignment label print error", deviceId, log, () => sendCommand(deviceId, body));
}

/** The printer measures its labels anew. */
export const calibrate = (deviceId: string, log: DeviceLog): SagaGenerator<MessageResult | undefined> =>
  noting("Calibrate error", deviceId, log, () => sendCommand(deviceId, CALIBRATION_MESSAGE));
