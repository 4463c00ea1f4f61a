import { buffers, eventChannel } from "redux-saga";
import { call, type SagaGenerator, takeEvery } from "typed-redux-saga";
import { AppMon } from "../../core/application/appMon";
import { logError, logGeneral, onError } from "../../core/logging";
import { type BackgroundTask, background } from "../../platform/background";
import { clock } from "../../platform/clock";

const MINUTES_BETWEEN = 15;
const LONGEST_RUN = 180_000;

const onTimeout = (taskId: string): void => {
  const duration = clock.now() - AppMon.getInfo().appStartTime * 1000;
  logGeneral("[BackgroundFetch] task timeout", { taskId, duration });
};

function* run({ taskId, finish }: BackgroundTask): SagaGenerator<void> {
  // Ends the task itself: a device without a location would wait for ever, and Android doesn't tell when the time is
  // over.
  const timer = clock.setTimeout(() => {
    onTimeout(taskId);
    finish();
  }, LONGEST_RUN);
  try {
    const { handleRunBackgroundProcesses } = yield* call(() => import("./runInBackground"));
    yield* handleRunBackgroundProcesses(taskId);
  } catch (error) {
    logError(error);
  } finally {
    clock.clearTimeout(timer);
    finish();
  }
}

/** Sends waiting changes while the application is in the background. */
export function* backgroundWatcher(): SagaGenerator<void> {
  const tasks = eventChannel<BackgroundTask>((emit) => {
    background.configure({ interval: MINUTES_BETWEEN, onTask: emit, onTimeout }).then(
      (status) => void logGeneral("[BackgroundFetch] configure", { status }),
      (error: unknown) => onError("BACKGROUND_FETCH_NOT_CONFIGURED", error),
    );
    return () => {};
  }, buffers.expanding());
  yield* takeEvery(tasks, run);
}
