import { call, fork, join, put, type SagaGenerator, select, take } from "typed-redux-saga";
import { attempt } from "../../core/async/attempt";
import { within } from "../../core/async/within";
import { APP_STATE_FG, getContextInfo } from "../../core/context";
import { logGeneral } from "../../core/logging";
import { STORAGE_KEY } from "../../core/storageKeys";
import { t } from "../../core/translator";
import { dbManager } from "../../database";
import { uploadLogsAsync } from "../../device/logs";
import { clock } from "../../platform/clock";
import { keyValue } from "../../platform/keyValue";
import { notifications } from "../../platform/notifications";
import { selectIsDeviceOnline, syncManual, waitForInitialSync } from "../../state/syncInfo";
import { addFilesToQueue, fileQueueEmpty } from "../../sync/state/fileUpload";

/**
 * Milliseconds for files. One that fails keeps the queue from getting empty, and changed rows have to be sent before
 * the system ends the task.
 */
const LONGEST_UPLOAD = 60_000;

function* backgroundFileUpload(): SagaGenerator<number> {
  const files = yield* call(() => dbManager.connections.read.getRepository("File").getUploadsPending());
  if (files.length === 0) return 0;
  const emptied = yield* fork(within, LONGEST_UPLOAD, () => take(fileQueueEmpty));
  yield* put(addFilesToQueue(files));
  yield* join(emptied);
  return files.length;
}

/** Called directly, since the task that listens to `syncManual` doesn't run without a screen. */
function* backgroundSync(): SagaGenerator<number> {
  const marks = yield* call(() => dbManager.runReadQuery("SELECT id FROM DirtyEvent"));
  if (marks.length > 0) {
    const task = yield* call(() => import("../../sync/tasks/syncManualTask"));
    yield* call(task.runManualSync, syncManual({ shouldSyncDown: false }));
  }
  return marks.length;
}

/** Notifies developers, who see no screen in the background. */
const tellDuration = async (milliseconds: number): Promise<void> => {
  if ((await keyValue.get(STORAGE_KEY.NOTIFY_ON_BACKGROUND_EVENT)) === null) return;
  const seconds = (milliseconds / 1000).toFixed(1);
  await notifications.notify(
    t("Kevra synced up records in the background in %{seconds} seconds", { seconds }),
  );
};

/** Sends files, changes and the log. Does nothing in the foreground, where the screens' tasks do it. */
export function* handleRunBackgroundProcesses(taskId: string): SagaGenerator<void> {
  if (getContextInfo().appState === APP_STATE_FG) return;
  if (!(yield* select(selectIsDeviceOnline))) {
    logGeneral("[BackgroundFetch] aborted because device offline");
    return;
  }
  const start = clock.now();
  yield* waitForInitialSync();
  const pendingFilesCount = yield* call(backgroundFileUpload);
  const dirtyEventsCount = yield* call(backgroundSync);
  const json = JSON.stringify({ dirtyEventsCount, pendingFilesCount });
  const duration = clock.now() - start;
  logGeneral("[BackgroundFetch] task", { taskId, duration, json });
  yield* call(attempt, "BACKGROUND_RUN_NOT_TOLD", () => tellDuration(duration));
  yield* call(uploadLogsAsync);
}
