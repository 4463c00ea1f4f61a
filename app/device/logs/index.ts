import { all, call, type SagaGenerator } from "typed-redux-saga";
import { onError } from "../../core/logging";
import { skarvConfigSaga } from "./configLog";
import { startLogFiles } from "./logFiles";
import { skarvPostSaga } from "./upload";

export { forceUploadLogs, uploadLogsAsync } from "./upload";

/** Keeps the log in files and brings it to the log service. What goes wrong with it stays its own affair. */
export function* logTasks(): SagaGenerator<void> {
  const stop = startLogFiles();
  try {
    yield* all([call(skarvConfigSaga), call(skarvPostSaga)]);
  } catch (error) {
    onError("LOG_TASKS_FAILED", error);
  } finally {
    stop();
  }
}
