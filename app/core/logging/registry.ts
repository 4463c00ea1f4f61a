import { nameLogger, type Skarv } from "./logger";

/** Logs of single steps, whose durations are of interest by themselves. */
const DetailLog = {
  LISTS: "lists",
  LABELS: "labels",
  SENSORS: "sensors",
  TIMECLOCK: "timeclock",
  SCHEDULING: "scheduling",
} as const;

const logToMetricsMappings: Readonly<Record<string, string>> = {
  [DetailLog.LISTS]: "listsMetrics",
  [DetailLog.LABELS]: "labelsMetrics",
  [DetailLog.SENSORS]: "sensorsMetrics",
};

const detailLogs: readonly string[] = Object.values(DetailLog);
const logs = new Map<string, Skarv>();

export const getSkarvNames = (): readonly string[] => [...logs.keys()];

const registerSkarv = (name: string, log: Skarv): void => void logs.set(name, log);

export const createSkarv = (name: string): Skarv => {
  const metricsName = detailLogs.includes(name) ? logToMetricsMappings[name] : undefined;
  const metricsLog = metricsName === undefined ? undefined : nameLogger(metricsName);
  if (metricsLog) registerSkarv(metricsLog.name, metricsLog);
  const log = nameLogger(name, metricsLog);
  registerSkarv(name, log);
  return log;
};

/** With `create`, a log that is not there yet is made. */
export function getSkarv(name: string, create: true): Skarv;
export function getSkarv(name: string, create?: boolean): Skarv | undefined;
export function getSkarv(name: string, create = false): Skarv | undefined {
  return logs.get(name) ?? (create ? createSkarv(name) : undefined);
}
