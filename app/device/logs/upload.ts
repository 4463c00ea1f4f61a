import { createAction } from "@reduxjs/toolkit";
import { call, put, race, type SagaGenerator, select, take } from "typed-redux-saga";
import { pause } from "../../core/async/pause";
import { liveUrl, uploadDownloadTimeout, VESK_CREDENTIALS } from "../../core/constants";
import { logError, logLogging, serialiseError } from "../../core/logging";
import { dispatchAction, takeAction } from "../../core/store/bridge";
import { plainClient } from "../../http/apiClient";
import { isOnline } from "../../http/connectivity";
import { base64 } from "../../platform/base64";
import { clock } from "../../platform/clock";
import { selectConnectivityStatus } from "../../state/syncInfo";
import { saveLogs, takeOldestFile } from "./logFiles";
import { getVeskMetadata } from "./metadata";

export const forceUploadLogs = createAction("FORCE_UPLOAD_LOGS");
const logsUploadFinished = createAction("LOGS_UPLOAD_FINISHED");

const BETWEEN_PASSES = 20_000;

const logConfiguration: {
  /** When the last upload began, in milliseconds. Undefined before the first one. */
  lastPostTime?: number;
  readonly postSagaTimeoutSeconds: number;
} = { postSagaTimeoutSeconds: 300 };

const post = async (body: unknown): Promise<void> => {
  const metadata = { ...(await getVeskMetadata()), _index: logLogging.veskIndex };
  const { username, password } = VESK_CREDENTIALS;
  await plainClient.post(liveUrl, body, {
    timeout: uploadDownloadTimeout,
    headers: {
      Authorization: `Basic ${base64.encode(`${username}:${password}`)}`,
      "Content-Type": "application/json",
      kevra_vesk_metadata: JSON.stringify(metadata),
    },
  });
};

/** Sends the oldest file. False when there is none. */
const uploadNextFile = (): Promise<boolean> => takeOldestFile((records) => post({ records }));

export const runPost = async (): Promise<void> => {
  await saveLogs();
  while (await uploadNextFile());
};

/** Reports an error with the log to the service. If that fails, too, it is logged. */
const postLogFileProcessingError = async (error: unknown): Promise<void> => {
  const text = JSON.stringify(serialiseError(error));
  try {
    await post({ "%sig": "logFileProcessingError", "%error": text });
  } catch (failure) {
    const reason = JSON.stringify(serialiseError(failure));
    logError(`logFileProcessingError ${text} network call failed ${reason}`);
  }
};

const isDue = (now: number): boolean => {
  const { lastPostTime, postSagaTimeoutSeconds } = logConfiguration;
  return lastPostTime === undefined || (now - lastPostTime) / 1000 > postSagaTimeoutSeconds;
};

/** Sends the log at intervals. An upload that was due without a connection is made up for as soon as there is one. */
export function* skarvPostSaga(): SagaGenerator<never> {
  let offlineDelays = 0;
  for (;;) {
    const { forced } = yield* race({
      forced: take(forceUploadLogs),
      waited: call(pause, BETWEEN_PASSES),
    });
    try {
      const now = clock.now();
      const online = isOnline(yield* select(selectConnectivityStatus));
      const due = !forced && isDue(now);
      if (due && !online) offlineDelays += 1;
      if (!online || !(due || forced || offlineDelays > 0)) continue;
      logConfiguration.lastPostTime = now;
      const followUp = logLogging("runPost start");
      yield* call(runPost);
      followUp("runPost end", { offlineDelays });
      offlineDelays = 0;
      yield* put(logsUploadFinished());
    } catch (error) {
      yield* call(postLogFileProcessingError, error);
    }
  }
}

/** Waits until the log was sent. Without a connection that can take long. */
export const uploadLogsAsync = async (): Promise<void> => {
  const finished = takeAction(logsUploadFinished);
  await dispatchAction(forceUploadLogs());
  await finished;
};
