/*
 * Turns what a printer sent back into labelled rows that people can read. The data pieces of a
 * send event are joined, decoded from hex and stripped of framing, and the plain reply then goes
 * to a parser. For the extended host status, the parsed values are flattened to names such as
 * "errors.paused" and looked up through a table of translated labels, which decides the rows and
 * their order. Missing values end up as "--" through toText.
 */
import { t } from "../../core/translator";
import type { MessageResult } from "../../peripherals/deviceManager/messages";
import type { SendEvent } from "../../peripherals/deviceManager/send";
import { hex2Str } from "../../peripherals/hexText";
import { withoutFraming } from "../../peripherals/zebra/framing";
import type { HostStatus } from "../../peripherals/zebra/hostStatus";
import { type Measure, parseExtendedHostStatus, type parsePrintHead } from "./replies";

// Texts for a printer's replies, for support.

export interface DisplayRow {
  readonly label: string;
  readonly value: string;
}

/**
 * Null and undefined give the missing text, but false, 0 and an empty string don't: false is shown
 * as "false".
 */
export const toText = (value: unknown, missing = "--"): string => {
  if (value == null) return missing;
  return typeof value === "string" ? value : JSON.stringify(value);
};

/** Joins all pieces of all answers to one text. */
const flattenCommandEventData = (event: SendEvent): string =>
  [event.name === "sendCompleted" ? (event.data as MessageResult | readonly MessageResult[]) : []]
    .flat()
    .flatMap((result) => (result as MessageResult | undefined)?.data ?? [])
    .join("");

/**
 * The pieces are joined before decoding, so a split reply is read as one. An event other than
 * sendCompleted has no pieces and passes an empty text on.
 */
export const getReply = (event: SendEvent): string => withoutFraming(hex2Str(flattenCommandEventData(event)));

/**
 * A function, so that the labels are translated at each call rather than once on loading. The type
 * demands a label for each field of HostStatus.
 */
export const getHostStatusFields = (): Readonly<Record<keyof HostStatus, string>> => ({
  interfaceSettings: t("Interface Settings"),
  paperOut: t("Paper Out"),
  paused: t("Paused"),
  labelLengthInDots: t("Label Length in Dots"),
  noOfFormatsInReceiveBuffer: t("Number of Formats in Receive Buffer"),
  bufferFull: t("Buffer Full"),
  diagnosticModeActive: t("Diagnostic Mode Active"),
  partialFormat: t("Partial Format"),
  corruptRam: t("Corrupt RAM"),
  overTemperature: t("Over Temperature"),
  underTemperature: t("Under Temperature"),
  functionSettings: t("Function Settings"),
  headUp: t("Head Up"),
  ribbonOut: t("Ribbon Out"),
  thermalTransferMode: t("Thermal Transfer Mode"),
  printMode: t("Print Mode"),
  printWidthMode: t("Print Width Mode"),
  labelWaitingInPeelOffMode: t("Label Waiting in Peel Off Mode"),
  labelsRemainingInBatch: t("Labels Remaining in Batch"),
  formatWhilePrinting: t("Format While Printing"),
  numberOfImagesStoredInFlash: t("Number of Images Stored in Flash"),
  staticRamInstalled: t("Static RAM Installed"),
});

/**
 * The dotted keys must match the names that prefixed builds from the parser's flags. No type
 * checks this: a misspelt key would show "--" in its row.
 */
const getExtendedHostStatusFields = () => ({
  hasError: t("Has Error"),
  hasWarning: t("Has Warning"),
  errorNibbles: t("Error Nibbles"),
  warningNibbles: t("Warning Nibbles"),
  "errors.mediaOut": t("Media Out"),
  "errors.ribbonOut": t("Ribbon Out"),
  "errors.printheadThermistorOpen": t("Printhead Thermistor Open"),
  "errors.headOpen": t("Head Open"),
  "errors.cutterFault": t("Cutter Fault"),
  "errors.printheadDetectionError": t("Printhead Detection Error"),
  "errors.badPrintheadElement": t("Bad Printhead Element"),
  "errors.motorOverTemperature": t("Motor Over Temperature"),
  "errors.printheadOverTemperature": t("Printhead Over Temperature"),
  "errors.invalidFirmwareConfig": t("Invalid Firmware Config"),
  "errors.clearPaperPathFailed": t("Clear Paper Path Failed"),
  "errors.paperFeedError": t("Paper Feed Error"),
  "errors.presenterNotRunning": t("Presenter Not Running"),
  "errors.paperJamDuringRetract": t("Paper Jam During Retract"),
  "errors.blackMarkNotFound": t("Black Mark Not Found"),
  "errors.blackMarkCalibrateError": t("Black Mark Calibrate Error"),
  "errors.retractFunctionTimedOut": t("Retract Function Timed Out"),
  "errors.paused": t("Paused"),
  "warnings.paperNearEndSensor": t("Paper Near End Sensor"),
  "warnings.replacePrinthead": t("Replace Printhead"),
  "warnings.cleanPrinthead": t("Clean Printhead"),
  "warnings.needToCalibrateMedia": t("Need to Calibrate Media"),
  "warnings.sensor1PaperBeforeHead": t("Sensor 1 (Paper Before Head)"),
  "warnings.sensor2BlackMark": t("Sensor 2 (Black Mark)"),
  "warnings.sensor3PaperAfterHead": t("Sensor 3 (Paper After Head)"),
  "warnings.sensor4LoopReady": t("Sensor 4 (Loop Ready)"),
  "warnings.sensor5Presenter": t("Sensor 5 (Presenter)"),
  "warnings.sensor6RetractReady": t("Sensor 6 (Retract Ready)"),
  "warnings.sensor7InRetract": t("Sensor 7 (In Retract)"),
  "warnings.sensor8AtBin": t("Sensor 8 (At Bin)"),
});

type Values = Readonly<Record<string, unknown>>;

/**
 * Goes through the labels, not the values: a value without a label gets no row, and a label
 * without a value gets "--".
 */
export const toRows = (fields: Readonly<Record<string, string>>, values: Values): readonly DisplayRow[] =>
  Object.entries(fields).map(([name, label]) => ({ label, value: toText(values[name]) }));

/**
 * With the prefix "errors", a flag named paused becomes "errors.paused". The default stands in for
 * flags that the reply lacked, since Object.entries throws on undefined.
 */
const prefixed = (prefix: string, flags: object = {}): Values =>
  Object.fromEntries(Object.entries(flags).map(([name, value]) => [`${prefix}.${name}`, value]));

export const formatExtendedHostStatus = (event: SendEvent): readonly DisplayRow[] => {
  const { errors, warnings, ...rest } = parseExtendedHostStatus(getReply(event));
  return toRows(getExtendedHostStatusFields(), {
    ...rest,
    ...prefixed("errors", errors),
    ...prefixed("warnings", warnings),
  });
};

/**
 * Compares with null, so that a reading of 0 inches is shown as "0 in" and not as "--".
 */
export const formatMeasure = ({ value, unit }: Measure): string =>
  value === null ? toText(value) : `${value} ${unit}`;

type PrintHead = ReturnType<typeof parsePrintHead>;

export const formatPrintHeadValue = (field: keyof PrintHead, printHead: PrintHead): string => {
  if (field !== "headLifeHistory") return formatMeasure(printHead[field]);
  const lines = printHead.headLifeHistory.map((life) => `${life.index}: ${formatMeasure(life)}`);
  // An empty history joins to an empty text, which is falsy and so becomes "--".
  return lines.join("\n") || toText(null);
};
