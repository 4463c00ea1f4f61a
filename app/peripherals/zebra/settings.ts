import type { SagaGenerator } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { within } from "../../core/async/within";
import type { JsonRecord } from "../../core/records/json";
import type { MessageOptions } from "../deviceManager/messages";
import { ErrorCode } from "../errors/ErrorCode";
import { ZebraErrors } from "../errors/groups";
import { hexArrayToString } from "../hexText";
import { INTERFACE_TYPES, type InterfaceKey } from "../interfaceTypes";
import { DETAIL_KEYS, DETAIL_KEYS_BATCH_SIZE, PRINTER_DETAILS_TIMEOUT } from "./constants";
import { sendCommand } from "./sendCommand";
import { findSerial } from "./serials";
import { sendParser } from "./settingsReply";
import { getVar } from "./SGD";
import { type ZebraHostQueryType, ZebraHostQueryTypes } from "./values";
import { ZPLBuilder } from "./ZPLBuilder";

// Reads a printer's settings. This doesn't use Bluetooth LE, which is too slow for answers of this length.

const INTERFACES: readonly InterfaceKey[] = [INTERFACE_TYPES.USB, INTERFACE_TYPES.WIFI, INTERFACE_TYPES.BT];

type WholeAnswer = MessageOptions["isWholeAnswer"];

function* ask(deviceId: string, body: string, isWholeAnswer?: WholeAnswer): SagaGenerator<readonly string[]> {
  const options = { desiredInterfaceKeys: INTERFACES, waitForRead: true, isWholeAnswer };
  const { err, res } = yield* effectResult(() => sendCommand(deviceId, body, options));
  if (err) throw new ErrorCode(ZebraErrors.CODES.SEND_FAILED, { "%error": err });
  return res?.data ?? [];
}

function* askInTime(
  deviceId: string,
  body: string,
  isWholeAnswer?: WholeAnswer,
): SagaGenerator<readonly string[]> {
  const answer = yield* within(PRINTER_DETAILS_TIMEOUT, () => ask(deviceId, body, isWholeAnswer));
  if (!answer) throw new ErrorCode(ZebraErrors.CODES.SEND_FAILED, { timeout: true });
  return answer;
}

const isWholeRecord = (pieces: readonly string[]): boolean => {
  try {
    return Boolean(sendParser(pieces));
  } catch {
    return false;
  }
};

/** The values of these settings by their names, as the printer writes them. */
export function* getPrinterDetails(
  deviceId: string,
  names: readonly string[] = DETAIL_KEYS,
): SagaGenerator<JsonRecord> {
  let details: JsonRecord = {};
  for (let from = 0; from < names.length; from += DETAIL_KEYS_BATCH_SIZE) {
    const batch = names.slice(from, from + DETAIL_KEYS_BATCH_SIZE);
    const question = JSON.stringify(Object.fromEntries(batch.map((name) => [name, null])));
    details = { ...details, ...sendParser(yield* askInTime(deviceId, `{}${question}\n`, isWholeRecord)) };
  }
  return details;
}

const NAMES = {
  model: "device.product_name",
  dpi: "head.resolution.in_dpi",
  widthPx: "ezpl.print_width",
  cutterInstalled: "device.cutter_installed",
} as const;

interface PrinterResolution {
  readonly model?: string;
  /** Missing if the printer doesn't report it. */
  readonly dpi?: number;
  readonly widthPx?: number;
  readonly cutterInstalled: boolean;
}

export function* getPrinterDPI(deviceId: string): SagaGenerator<PrinterResolution> {
  const details = yield* getPrinterDetails(deviceId, Object.values(NAMES));
  const model = details[NAMES.model];
  return {
    model: typeof model === "string" ? model : undefined,
    dpi: Number(details[NAMES.dpi]) || undefined,
    widthPx: Number(details[NAMES.widthPx]) || undefined,
    cutterInstalled: details[NAMES.cutterInstalled] === "yes",
  };
}

/** All settings as one text. */
export function* getFullReport(deviceId: string): SagaGenerator<string> {
  return hexArrayToString(yield* askInTime(deviceId, getVar("allcv")));
}

export function* getHostQuery(deviceId: string, type: ZebraHostQueryType): SagaGenerator<string> {
  const answer = hexArrayToString(yield* ask(deviceId, new ZPLBuilder().hostQuery(type).build()));
  if (type !== ZebraHostQueryTypes.serialNumber) return answer;
  const serial = findSerial(answer);
  if (!serial) throw new ErrorCode(ZebraErrors.CODES.SEND_FAILED);
  return serial;
}
