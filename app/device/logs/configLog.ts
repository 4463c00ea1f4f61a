import { call, type SagaGenerator } from "typed-redux-saga";
import { AppMon } from "../../core/application/appMon";
import { pause } from "../../core/async/pause";
import { getContextInfo } from "../../core/context";
import { getLogAttributes, logConfig } from "../../core/logging";
import { getErrorMessage } from "../../core/text/errorMessage";
import { ONE_DAY_IN_SECONDS } from "../../core/time";
import { clock } from "../../platform/clock";
import { crashReporter } from "../../platform/crashReporter";
import { type ConfigRecord, configLogData } from "./configRecord";

const BEFORE_CONTEXT_CHECK = 10_000;
const BETWEEN_CHECKS = 60_000;
const MOST_RETRIES = 4;

let last: { readonly record: ConfigRecord; readonly time: number } | undefined;

const writeConfig = (record: ConfigRecord): void => {
  last = { record, time: clock.now() };
  logConfig("Config", { json: JSON.stringify(record) });
};

const isEqual = (a: ConfigRecord, b: ConfigRecord): boolean =>
  Object.keys({ ...a, ...b }).every((key) => a[key] === b[key]);

/** Logs the configuration when it has changed, and at least once a day. */
const maybeLogConfig = async (): Promise<void> => {
  const record = { ...(await configLogData()), ...getLogAttributes() };
  const isStale = !last || clock.now() - last.time > ONE_DAY_IN_SECONDS * 1000;
  if (isStale || !isEqual(record, last?.record ?? {})) writeConfig(record);
};

const IDENTITY = [
  "deviceId",
  "locationId",
  "companyId",
  "companyName",
  "deviceName",
  "locationName",
] as const;

const describeForCrashes = (): void => {
  const context = getContextInfo();
  crashReporter.setAttributes(Object.fromEntries(IDENTITY.map((key) => [key, context[key] ?? ""])));
};

const MARKS = [
  "setupUnmountedDelay",
  "startupDoneDelay.0",
  "splashDismissedDelay",
  "setupInitialSyncDelay",
  "startupBeginDelay",
] as const;
/** A longer delay in seconds is really a time: it was noted before the time of the start was known. */
const LONGEST_DELAY = 1_000_000;

const writeStartup = (): void => {
  const info = AppMon.getInfo();
  for (const mark of MARKS) {
    const value = info[mark];
    if (value !== undefined && value > LONGEST_DELAY) info[mark] = value - info.appStartTime;
  }
  logConfig("Startup", { ...info });
};

/** Logs the versions of application and device, and once how long the start took. */
export function* skarvConfigSaga(): SagaGenerator<never> {
  const readTimes = () => AppMon.init().then(() => undefined, getErrorMessage);
  const firstFailure = yield* call(readTimes);
  let failure = firstFailure;
  let retries = 0;
  let isStartupWritten = false;
  do {
    yield* call(pause, BEFORE_CONTEXT_CHECK);
  } while (!getContextInfo().deviceId || !getContextInfo().graphQLToken);
  writeConfig(yield* call(configLogData));
  describeForCrashes();
  for (;;) {
    if (failure !== undefined && retries < MOST_RETRIES) {
      logConfig("Could not get appStartupTimes", { "%error": firstFailure });
      retries += 1;
      failure = yield* call(readTimes);
      if (failure !== undefined)
        logConfig("Could not get appStartupTimes", { "%error": failure, retry: retries });
    }
    yield* call(pause, BETWEEN_CHECKS);
    yield* call(maybeLogConfig);
    if (isStartupWritten || (failure !== undefined && retries < MOST_RETRIES)) continue;
    isStartupWritten = true;
    writeStartup();
  }
}
