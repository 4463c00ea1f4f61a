import { serialiseError } from "../../core/logging";
import type { DeviceLog } from "../deviceManager/messages";
import { hex2Str } from "../hexText";
import { HOST_STATUS_LENGTH } from "./constants";
import { withoutFraming, withoutNul } from "./framing";

// Reads a printer's status: its answer to `HOST_STATUS_COMMAND`.

export type HostStatus = ReturnType<typeof parseHostStatus>;

/** All fields of the answer, in the order in which people see them. A missing field counts as not set. */
export const parseHostStatus = (text: string) => {
  const lines = withoutFraming(text).split("\n").filter(Boolean);
  const [first, second, third] = lines.map((line) => line.split(","));
  if (!first || !second || !third) throw new Error("A host status has three lines");
  const isSet = (field?: string) => field === "1";
  const count = (field?: string) => (field === undefined ? undefined : Number.parseInt(field, 10));
  return {
    interfaceSettings: first[0],
    paperOut: isSet(first[1]),
    paused: isSet(first[2]),
    labelLengthInDots: count(first[3]),
    noOfFormatsInReceiveBuffer: count(first[4]),
    bufferFull: isSet(first[5]),
    diagnosticModeActive: isSet(first[6]),
    partialFormat: isSet(first[7]),
    corruptRam: isSet(first[9]),
    overTemperature: isSet(first[11]),
    underTemperature: isSet(first[10]),
    functionSettings: second[0],
    headUp: isSet(second[2]),
    ribbonOut: isSet(second[3]),
    thermalTransferMode: isSet(second[4]),
    printMode: second[5],
    printWidthMode: second[6],
    labelWaitingInPeelOffMode: isSet(second[7]),
    labelsRemainingInBatch: count(second[8]),
    formatWhilePrinting: isSet(second[9]),
    numberOfImagesStoredInFlash: count(second[10]),
    staticRamInstalled: isSet(third[1]),
  };
};

/**
 * The state of a printer. All fields are false after an unreadable answer: the printer then has no error, but can't be
 * reached either.
 */
export interface PrinterState {
  readonly bufferFull: boolean;
  readonly canCommunicate: boolean;
  readonly hasError: boolean;
  readonly lidOpen: boolean;
  readonly paperOut: boolean;
  readonly partialFormat: boolean;
  readonly paused: boolean;
  readonly ribbonOut: boolean;
  readonly underTemperature: boolean;
  readonly overTemperature: boolean;
}

const NOTHING_READ: PrinterState = {
  bufferFull: false,
  canCommunicate: false,
  hasError: false,
  lidOpen: false,
  paperOut: false,
  partialFormat: false,
  paused: false,
  ribbonOut: false,
  underTemperature: false,
  overTemperature: false,
};

const stateOf = ({ headUp: lidOpen, ...status }: HostStatus): PrinterState => {
  const { bufferFull, paperOut, partialFormat, paused, ribbonOut, underTemperature, overTemperature } =
    status;
  return {
    bufferFull,
    canCommunicate: !bufferFull && !partialFormat,
    hasError: paperOut || paused || bufferFull || partialFormat || lidOpen,
    lidOpen,
    paperOut,
    partialFormat,
    paused,
    ribbonOut,
    underTemperature,
    overTemperature,
  };
};

/** Takes the whole answer. `context` goes into the log. */
export const parsePrinterStatus = (hex: string, log?: DeviceLog, context: object = {}): PrinterState => {
  const data = hex2Str(hex);
  try {
    const hostStatus = parseHostStatus(data);
    const status = stateOf(hostStatus);
    const { noOfFormatsInReceiveBuffer } = hostStatus;
    log?.("printer status", { ...context, status, data, noOfFormatsInReceiveBuffer });
    return status;
  } catch (error) {
    log?.("parsePrinterStatus error", { ...context, "%error": JSON.stringify(serialiseError(error)) });
    return NOTHING_READ;
  }
};

/** What a printer has received and not printed. */
export interface HeldLabels {
  /** Copies that are left of the label that it is at. */
  readonly copies: number;
  /** Whole labels behind that one, each with all of its copies. */
  readonly formats: number;
}

/** Takes the whole answer, which has to be readable. */
export const parseHeldLabels = (hex: string): HeldLabels => {
  const { labelsRemainingInBatch, noOfFormatsInReceiveBuffer } = parseHostStatus(hex2Str(hex));
  return { copies: labelsRemainingInBatch || 0, formats: noOfFormatsInReceiveBuffer || 0 };
};

export const isValidHostStatus = (hex?: string): boolean =>
  withoutNul(hex2Str(hex)).length === HOST_STATUS_LENGTH;
