import { attempt } from "../../core/async/attempt";
import { logGeneral, recordError, serialiseError } from "../../core/logging";
import { clock } from "../../platform/clock";
import { restart } from "../../platform/restart";

// For a root task that has stopped: the application can't work without it, so it tells people and restarts.

const LONGEST_WAIT = 60_000;
const TIME_TO_SEND_THE_REPORT = 2000;

let showAlert: (error: Error) => void = () => {};

/** Sets the function that shows the alert. It comes from the screens, which this module can't import. */
export const onUncaughtError = (show: (error: Error) => void): void => {
  showAlert = show;
};

export const crashApp = (): void => {
  void attempt("LOGS_NOT_SAVED", async () => (await import("../../device/logs/logFiles")).saveLogs());
  clock.setTimeout(() => restart.restart(), TIME_TO_SEND_THE_REPORT);
};

export const handleUncaughtSagaException = (
  error: Error,
  { sagaStack = "" }: { readonly sagaStack?: string } = {},
): void => {
  logGeneral("uncaught saga exception", {
    "%error": JSON.stringify(serialiseError(error)),
    errorMessage: error.message,
    errorStack: JSON.stringify(error.stack),
    sagaStack,
  });
  recordError(error);
  clock.setTimeout(crashApp, LONGEST_WAIT);
  showAlert(error);
};
