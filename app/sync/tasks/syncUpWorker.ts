import { call, put, type SagaGenerator, spawn } from "typed-redux-saga";
import { attempt } from "../../core/async/attempt";
import { HTTP_TOO_LARGE } from "../../core/constants";
import { logSyncUp } from "../../core/logging";
import { dispatchAction } from "../../core/store/bridge";
import { handleDeviceDeleted } from "../../credentials/deviceDeleted";
import dbManager from "../../database/DBManager";
import { emitNewDirtyRecord } from "../../database/localChanges";
import { SyncSubscriptionRegistry } from "../../graphql/client/SyncSubscriptionRegistry";
import { HttpError } from "../../http/httpClient";
import { isTimedOut } from "../../http/isTimedOut";
import { isUnanswered } from "../../http/isUnanswered";
import {
  syncUpDone,
  syncUpError,
  UNREACHABLE,
  updateDirtyEventCount,
  updateServerStatus,
  updateSyncItems,
} from "../../state/syncInfo";
import { chooseNext, isCausedByRows, noteBlocked } from "../engine/blockedRows";
import { DeviceDeletedError } from "../engine/refusals";
import { type Mark, prepareSyncOrder, syncUp } from "../engine/syncUp";
import { addFilesToQueue } from "../state/fileUpload";
import { countChanges } from "../unsent";

/** Rows per request after a time-out, few enough for a slow network. */
const SAFE_BATCH_SIZE = 20;
const MOST_TIME_OUTS = 3;
/** So many blocked rows, with none taken between them, end a pass: everything may be refused. */
const MOST_BLOCKED = 3;
/** Where others get through, a pass finds out which ones are blocked, but no more than so many. */
const MOST_FOUND = 50;

const isTooLarge = (error: unknown): boolean =>
  error instanceof HttpError && error.response?.status === HTTP_TOO_LARGE;

interface Uploaded {
  rows: number;
  readonly tables: Set<string>;
}

/** Gives the names of the tables whose rows were sent. */
const send = async (marks: readonly Mark[]): Promise<readonly string[]> => {
  const { tables, filesToUpload } = await syncUp(dbManager.connections.write, marks);
  // Queued here and not by the task below, which a newer request may end: the files would wait for the next start.
  if (filesToUpload.length > 0) await dispatchAction(addFilesToQueue(filesToUpload));
  return tables;
};

/**
 * Sends rows until no mark is left that can be sent, or without `batchSize` until a request has taken all that were there. When
 * a request is too large or blocked, its rows go in smaller ones. A single row of that kind keeps its mark. If one was
 * blocked, this fails once the others are sent.
 */
function* uploadMarkedRows(batchSize: number | undefined, uploaded: Uploaded): SagaGenerator<void> {
  const { write } = dbManager.connections;
  yield* call(prepareSyncOrder, write);
  const skipped = new Set<number>();
  let largest = batchSize;
  let size = batchSize;
  let timeOuts = 0;
  let blockedInARow = 0;
  let refusal: unknown;
  let isOver = false;
  for (;;) {
    const events = write.getRepository("DirtyEvent");
    const dirtyEventsCount = yield* call(() => events.getDirtyEventCount());
    yield* put(updateDirtyEventCount(dirtyEventsCount));
    if (dirtyEventsCount === 0) return;
    if (isOver) {
      // What came meanwhile goes up next. Some of it, such as a photo that has arrived, doesn't tell of itself.
      emitNewDirtyRecord();
      return;
    }
    const limit = refusal ? undefined : size && size + skipped.size;
    const waiting = yield* call(() => events.getOrderedDirtyEvents(limit));
    const marks = refusal
      ? chooseNext(waiting, { size, tried: skipped })
      : waiting.filter(({ id }) => !skipped.has(id));
    if (marks.length === 0) {
      if (refusal) throw refusal;
      // Somebody who was about to leave the device may have sent all rows meanwhile.
      return;
    }
    yield* put(updateSyncItems({ syncUpError: null, recordUpload: marks.length }));
    try {
      for (const table of yield* call(send, marks)) uploaded.tables.add(table);
      uploaded.rows += marks.length;
      // Going on would catch up with somebody who is at work, and send each slip before it is put right.
      isOver = !batchSize && marks.length >= dirtyEventsCount;
      timeOuts = 0;
      blockedInARow = 0;
      // Slowly, since another row of that kind may be among the next.
      if (refusal && size) size = Math.min(size * 2, largest ?? Infinity);
    } catch (error) {
      const wasBlocked = isCausedByRows(error);
      if (wasBlocked || isTooLarge(error)) {
        const [first, ...others] = marks;
        const event = wasBlocked ? "SYNC_UP_BLOCKED" : "SYNC_UP_TOO_LARGE";
        logSyncUp(event, { json: JSON.stringify({ rows: marks.length, first }) });
        if (wasBlocked) refusal = error;
        // It may get through without the rows that were blocked before.
        if (wasBlocked && chooseNext(marks).length < marks.length) continue;
        size = Math.ceil(marks.length / 4);
        if (!first || others.length > 0) continue;
        skipped.add(first.id);
        if (!wasBlocked) {
          size = largest;
          continue;
        }
        // The next row goes alone, too: where everything is blocked, a few small requests tell.
        blockedInARow += 1;
        const isFound = noteBlocked(first) && uploaded.rows > 0;
        if (isFound ? skipped.size >= MOST_FOUND : blockedInARow >= MOST_BLOCKED) throw error;
        continue;
      }
      timeOuts += 1;
      if (!isTimedOut(error) || timeOuts === MOST_TIME_OUTS) throw error;
      largest = size = SAFE_BATCH_SIZE;
      logSyncUp("SYNC_UP_ENTERED_SAFE_MODE", { json: JSON.stringify({ dirtyEventsCount }) });
    }
  }
}

function* handleFailure(error: unknown, uploaded: Uploaded): SagaGenerator<void> {
  logSyncUp.error("SYNC_UP_ERROR", error, { json: JSON.stringify({ recordsUploaded: uploaded.rows }) });
  // Some rows were for support, and no change of anybody.
  yield* call(attempt, "UNSENT_CHANGES_NOT_COUNTED", countChanges);
  yield* put(syncUpError(error));
  if (error instanceof DeviceDeletedError) {
    logSyncUp("syncUp device deleted");
    // Spawned, since it closes the screens to which this task belongs, and would end with them.
    yield* spawn(handleDeviceDeleted);
  } else if (isUnanswered(error)) yield* put(updateServerStatus(UNREACHABLE));
}

/**
 * Sends this device's changes: `batchSize` rows at a time until none is left, or all at once, and then what is changed
 * meanwhile waits for the next upload. It never fails: rows that could not be sent keep their marks.
 */
export function* syncUpWorker(batchSize?: number): SagaGenerator<void> {
  const log = logSyncUp("SYNC_UP_START");
  const uploaded: Uploaded = { rows: 0, tables: new Set() };
  yield* put(updateSyncItems({ syncingUp: true, syncUpError: null }));
  try {
    yield* uploadMarkedRows(batchSize, uploaded);
  } catch (error) {
    yield* handleFailure(error, uploaded);
  } finally {
    // In `finally`, since a newer request can end this task.
    const lastSyncedUpTables = [...uploaded.tables];
    yield* put(syncUpDone());
    yield* put(updateSyncItems({ recordUpload: 0, syncingUp: false, lastSyncedUpTables }));
    SyncSubscriptionRegistry.showSent(lastSyncedUpTables);
    log(uploaded.rows === 0 ? "SYNC_UP_SKIPPED" : "SYNC_UP_END", {
      json: JSON.stringify({ recordsUploaded: uploaded.rows, tables: lastSyncedUpTables }),
    });
  }
}
