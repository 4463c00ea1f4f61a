/*
 * Names the fields that the application keeps for a printer and turns each into text.
 * formatApplicationStateValue chooses the way by field: times are taken in seconds and formatted,
 * the port gets a default, and the rest goes to toText as it was read.
 */
import { fromSeconds } from "../../core/time";
import { t } from "../../core/translator";
import type { CommonPrinterData } from "../../peripherals/state/commonPrinters";
import { DEFAULT_PORT } from "../../peripherals/zebra/constants";
import { PrinterStatusStore } from "../../printing/status/printerStatusStore";
import { toText } from "./texts";

// The fields that the application itself has for a printer.

export const getApplicationStateFields = () =>
  ({
    serial: t("Serial"),
    status: t("Status"),
    "configuration.labelSize": t("Label Size"),
    "configuration.mediaProfile": t("Label Profile"),
    "configuration.cutterInstalled": t("Cutter Installed"),
    connectivity: t("Connectivity"),
    "configuration.port": t("Port"),
    lastStatusCheckTimestamp: t("Last Status Check"),
    lastSuccessfulPrint: t("Last Successful Print"),
  }) as const;

type Field = keyof ReturnType<typeof getApplicationStateFields>;

const CONFIGURATION = "configuration.";

/** Reads a field from the printer's settings, or else from the printer itself. */
const read = (field: Field, printer: CommonPrinterData): unknown => {
  const fields: Readonly<Record<string, unknown>> = { ...printer };
  if (!field.startsWith(CONFIGURATION)) return fields[field];
  const name = field.slice(CONFIGURATION.length);
  const configuration = fields["configuration"] as Readonly<Record<string, unknown>> | undefined;
  // For configuration.labelSize this takes labelSize from the configuration and, if that is null
  // or undefined, from the printer; a false or an empty text in the configuration stands.
  return configuration?.[name] ?? fields[name];
};

const readLastCheck = (printer: CommonPrinterData): number | null => {
  if (printer.lastStatusCheckTimestamp != null) return printer.lastStatusCheckTimestamp;
  const time = printer.serial ? PrinterStatusStore.getLastReadingTime(printer.serial) : 0;
  // Brings milliseconds to the seconds that formatTime expects: 1700000000500 becomes 1700000000,
  // while 0, for no reading, becomes null.
  return time > 0 ? Math.floor(time / 1000) : null;
};

/**
 * A missing time must not reach Number, which turns null into 0 and so into a date around the
 * start of 1970.
 */
const formatTime = (seconds: unknown): string =>
  seconds == null ? toText(seconds) : fromSeconds(Number(seconds)).format("YYYY-MM-DD LT");

export const formatApplicationStateValue = (field: Field, printer: CommonPrinterData): string => {
  if (field === "lastStatusCheckTimestamp") return formatTime(readLastCheck(printer));
  const value = read(field, printer);
  if (field === "lastSuccessfulPrint") return formatTime(value);
  return toText(field === "configuration.port" ? (value ?? DEFAULT_PORT) : value);
};
