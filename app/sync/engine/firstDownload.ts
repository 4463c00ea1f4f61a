import { retryEffect } from "../../core/async/retry";
import { logSyncDown, onError } from "../../core/logging";
import { dispatchAction, getState } from "../../core/store/bridge";
import type { Connection } from "../../database";
import { SyncHttpClient } from "../../http/syncHttpClient";
import { recountOpenLists } from "../../listEngine/counts/recount";
import { clock } from "../../platform/clock";
import { selectDeviceAuthState } from "../../state/auth/deviceAuth";
import {
  incrementInitialSyncCompleted,
  resetInitialSyncCompleted,
  updateSyncItem,
} from "../../state/syncInfo";
import { commitPage, tablesComingDown } from "./commit";
import {
  type DownloadProgress,
  DROP_DOWNLOAD_PROGRESS,
  noteProgress,
  readDownloadProgress,
} from "./downloadProgress";
import { inTurn } from "./exchange";
import { LAST_SYNC_ID, readLastSync, timeOfSync } from "./lastSync";
import { createPageReader } from "./pages";
import { addToProfiler, createProfiler, getCondensedProfilerOutput, type Profiler } from "./profiler";

interface Run {
  readonly signal: AbortSignal;
  readonly profiler: Profiler;
}

/** Asks the server how many rows will come, for the progress bar. The download also goes on without an answer. */
const announceTotal = async (
  { tables, timestamp }: DownloadProgress,
  { signal, profiler }: Run,
): Promise<void> => {
  const start = clock.now();
  logSyncDown("initialSyncSummary", { tables: JSON.stringify(tables) });
  try {
    const { data } = await retryEffect(() =>
      SyncHttpClient.initialSyncDownSummary(timestamp, tables, { signal }),
    );
    const counts = Object.values(data.tables ?? {}).map((count) => Number.parseInt(String(count), 10) || 0);
    const total = counts.reduce((sum, count) => sum + count, 0);
    if (signal.aborted) return;
    profiler.summary = { data: data.tables ?? {}, dt: clock.now() - start };
    await dispatchAction(updateSyncItem("initialSyncTotal", total));
  } catch (error) {
    if (!signal.aborted) logSyncDown.error("INITIAL_SYNC_SUMMARY_FAILED", error);
  }
};

/** Downloads page after page, and requests the next one while a page is written. Gives the server time of the data. */
const syncDownTables = async (
  connection: Connection,
  start: DownloadProgress,
  { signal, profiler }: Run,
): Promise<number> => {
  const readPage = createPageReader(signal);
  let progress = start;
  let next = readPage(progress);
  for (;;) {
    const { tables, hasMore, timestamp, end } = await next;
    progress = { ...progress, timestamp, rowsDone: end };
    if (hasMore) {
      next = readPage(progress);
      // Awaited in the next round. Caught here, too, in case this round fails first.
      next.catch(() => {});
    }
    await commitPage(connection, tables, timestamp, noteProgress(progress));
    addToProfiler(profiler, tables);
    const count = tables.reduce((sum, { rows }) => sum + rows.length, 0);
    await dispatchAction(incrementInitialSyncCompleted(count));
    if (!hasMore) return timestamp;
  }
};

/** Where to begin. An interrupted download goes on with the same tables, even if this version would ask for others. */
const findStart = async (connection: Connection, tables: readonly string[]): Promise<DownloadProgress> => {
  const begun = await readDownloadProgress(connection);
  const isSame = begun?.tables.join() === tables.join();
  const { daysToSyncBack } = begun ?? (await getState(selectDeviceAuthState));
  const start = begun && isSame ? begun : { tables, daysToSyncBack, timestamp: 0, rowsDone: 0 };
  await connection.writeRows([noteProgress(start)], "NORMAL");
  return start;
};

const confirmSync = async (syncTime: number): Promise<void> => {
  try {
    await retryEffect(() => SyncHttpClient.confirmSync(syncTime));
  } catch (error) {
    onError("CONFIRM SYNC NETWORK ERROR: ", error);
  }
};

interface Wanted {
  /** The tables that migrations want again. Not used for a new location, which is downloaded completely. */
  readonly tables: readonly string[];
  readonly migrations: readonly string[];
  readonly signal: AbortSignal;
}

/** One transaction, so that the next start either goes on with the download or needs none. */
const finish = async (
  connection: Connection,
  { syncTime, migrations, isFirst }: { syncTime: number; migrations: readonly string[]; isFirst: boolean },
): Promise<void> => {
  const times = connection.getRepository("LastSyncedTimes");
  // Not when only some tables were downloaded: changes of the others since the last sync are still to come.
  if (isFirst) times.upsert({ id: LAST_SYNC_ID, timestamp: syncTime });
  times.append([[DROP_DOWNLOAD_PROGRESS]]);
  const applied = connection.getRepository("Migration");
  await applied.updateWhere({ changes: { syncTime }, where: { name: { in: migrations } } });
  times.append(applied.getQueries());
  await times.save();
};

/**
 * Downloads a whole location, or some tables again. All pages show the data of one moment, so no other upload or
 * download may run meanwhile: an older row would replace a newer one.
 */
export const download = (connection: Connection, { tables, migrations, signal }: Wanted): Promise<void> =>
  inTurn(async () => {
    const isFirst = (await readLastSync(connection)) === 0;
    const wanted = isFirst ? tablesComingDown : tables;
    const asked = { tables: JSON.stringify(wanted) };
    const log = logSyncDown("initialSync start", { ...asked, migrations: JSON.stringify(migrations) });
    const run = { signal, profiler: createProfiler() };
    // In a location that is in use, an interrupted download begins again: its data would be too old.
    if (!isFirst) await connection.executeSql([[DROP_DOWNLOAD_PROGRESS]]);
    const start = await findStart(connection, wanted);
    await dispatchAction(resetInitialSyncCompleted());
    await dispatchAction(incrementInitialSyncCompleted(start.rowsDone));
    void announceTotal(start, run);
    const syncTime = await syncDownTables(connection, start, run);
    await recountOpenLists();
    if (isFirst) await confirmSync(syncTime);
    await finish(connection, { syncTime, migrations, isFirst });
    if (isFirst) await dispatchAction(updateSyncItem("lastSynced", timeOfSync(syncTime)));
    log("initialSync end", { ...asked, json: getCondensedProfilerOutput(run.profiler) });
  });
