import { createLogger } from "./logger";

export { recentEntries, type LogEntry, type LogFields } from "./entries";
export { FLOW_CANCEL_STRATEGY, FlowMetrics } from "./flowMetrics";
export { isDev } from "./isDev";
export type { FollowUp, Logger } from "./logger";
export { serialiseError, type SerialisedError } from "./serialiseError";

export const logGeneral = createLogger("general");
export const logLists = createLogger("lists");
export const logLabels = createLogger("labels");
export const logDeviceManager = createLogger("deviceManager");
export const logFileDownload = createLogger("fileDownload");
export const logSensors = createLogger("sensors");
export const logPrinterStatus = createLogger("printerStatus");
export const logSyncDown = createLogger("syncDown");
export const logSyncUp = createLogger("syncUp");
export const logTimeclock = createLogger("timeclock");
export const logScheduling = createLogger("scheduling");
export const logProbes = createLogger("probes");
export const logConfig = createLogger("config");
export const logDb = createLogger("db");
export const logLogging = createLogger("logging");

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

export const logError = (errorOrMessage: unknown): void => logGeneral.error("logError", errorOrMessage);
