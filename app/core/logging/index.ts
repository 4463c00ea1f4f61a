import { timerFailures } from "../../platform/clock/failures";
import { crashReporter } from "../../platform/crashReporter";
import { createSkarv } from "./registry";
import { serialiseError } from "./serialiseError";

export { recentEntries, type LogEntry, type LogFields } from "./entries";
export { FLOW_CANCEL_STRATEGY, FlowMetrics } from "./flowMetrics";
export { getLogAttributes, skarvSetStringForKey } from "./attributes";
export type { FollowUp, Skarv } from "./logger";
export { getSkarv, getSkarvNames } from "./registry";
export { serialiseError } from "./serialiseError";

export const logGeneral = createSkarv("general");
export const logLists = createSkarv("lists");
export const logLabels = createSkarv("labels");
export const logDeviceManager = createSkarv("deviceManager");
export const logFileDownload = createSkarv("fileDownload");
export const logSensors = createSkarv("sensors");
export const logPrinterStatus = createSkarv("printerStatus");
export const logSyncDown = createSkarv("syncDown");
export const logSyncUp = createSkarv("syncUp");
export const logTimeclock = createSkarv("timeclock");
export const logScheduling = createSkarv("scheduling");
export const logProbes = createSkarv("probes");
export const logConfig = createSkarv("config");
export const logDb = createSkarv("db");
export const logLogging = createSkarv("logging");

/** For callers that pick a logger by name. */
export const loggers = {
  general: logGeneral,
  label: logLabels,
  printerStatus: logPrinterStatus,
  syncDown: logSyncDown,
  syncUp: logSyncUp,
  db: logDb,
  logGeneral,
  logLists,
  logLabels,
  logDeviceManager,
  logFileDownload,
  logSensors,
  logPrinterStatus,
  logSyncDown,
  logTimeclock,
  logScheduling,
  logProbes,
  logConfig,
  logDb,
  logLogging,
} as const;

export const onError = logGeneral.error;
timerFailures.add((error) => onError("TIMER_CALLBACK_FAILED", error));
crashReporter.onUncaught((error) => onError("UNCAUGHT_ERROR", error));

const logCrash = (message: string): void => crashReporter.log(message);
export const recordError = (error: Error): void => crashReporter.recordError(error);

/** For what goes wrong without stopping anything, and should still be in a crash report that follows. */
export const logError = (errorOrMessage: unknown): void => {
  const text = serialiseError(errorOrMessage).message;
  logCrash(text);
  if (errorOrMessage instanceof Error) recordError(errorOrMessage);
  logGeneral.error("logError", undefined, { "%error": text, errorMessage: text });
};
