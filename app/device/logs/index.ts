import { all, call, type SagaGenerator } from "typed-redux-saga";
import { skarvConfigSaga } from "./configLog";
import { startLogFiles } from "./logFiles";
import { skarvPostSaga } from "./upload";

export { forceUploadLogs, uploadLogsAsync } from "./upload";

/** Writes the log to files and sends these to the log service. */
export function* logTasks(): SagaGenerator<void> {
  const stop = startLogFiles();
  try {
    yield* all([call(skarvConfigSaga), call(skarvPostSaga)]);
  } finally {
    stop();
  }
}
