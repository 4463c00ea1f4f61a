import { buffers, type Channel, channel } from "redux-saga";
import { call, fork, put, race, type SagaGenerator, select, take, takeEvery } from "typed-redux-saga";
import { attempt } from "../../core/async/attempt";
import { pause } from "../../core/async/pause";
import { SUPPORTED_VIDEO_EXTENSIONS } from "../../core/constants";
import { clock } from "../../platform/clock";
import { syncDownDone, waitForInitialSync } from "../../state/syncInfo";
import { ERROR, type FileQueue, type FileQueueActions, PENDING, type QueuedFile } from "../state/fileQueue";
import { waitForConnection } from "./waitForConnection";

const WORKERS = 5;
const START = 10_000;
const BEFORE_ANOTHER_TRY = 10_000;
/** A film that is too large for the disk would be fetched all day if each sync asked for it again. */
const BETWEEN_TRIES = 15 * 60_000;

interface Transfers<State, File extends QueuedFile> {
  readonly actions: FileQueueActions<File>;
  readonly selectQueue: (state: State) => FileQueue<File>;
  /**
   * Leaves the connection to others: begins only after the first screens of a start, and tries a file that fails again and
   * again only now and then. Other queues begin at once, and try it after each sync.
   */
  readonly canWait?: boolean;
  /** The status of a file that is being transferred. */
  readonly running: string;
  /** Transfers a file and gives the changes of its entry. */
  readonly transfer: (file: File) => SagaGenerator<Partial<File>>;
  /** Queues files that earlier runs have not transferred. */
  readonly hydrate: () => Promise<unknown>;
  readonly onEmptied: () => SagaGenerator<unknown>;
}

const isFilm = ({ fileExtension }: QueuedFile): boolean =>
  SUPPORTED_VIDEO_EXTENSIONS.includes(fileExtension?.toLowerCase() ?? "");

/**
 * Transfers queued files, a few at a time, once the location's data are on the device. Of films only one at a time: on a
 * slow line each takes long, and together they would hold up all other files for hours.
 */
export function* runFileQueue<State, File extends QueuedFile>({
  actions: { addFilesToQueue, updateFile },
  selectQueue,
  canWait = false,
  running,
  transfer,
  hydrate,
  onEmptied,
}: Transfers<State, File>): SagaGenerator<void> {
  const waiting = yield* call(channel<string>, buffers.expanding<string>());
  const waitingFilms = yield* call(channel<string>, buffers.expanding<string>());
  const inWork = new Map<string, File>();

  const letWait = (file: File) => put(isFilm(file) ? waitingFilms : waiting, file.id);

  function* enqueue({ payload }: ReturnType<typeof addFilesToQueue>): SagaGenerator<void> {
    const smallFirst = [...payload].sort((a, b) => (b.isThumb ?? 0) - (a.isThumb ?? 0));
    for (const file of smallFirst) {
      const onItsWay = inWork.get(file.id);
      if (onItsWay && (onItsWay.s3File ?? null) === (file.s3File ?? null))
        yield* put(updateFile(file.id, { status: running } as Partial<File>));
      else yield* letWait(file);
    }
  }

  function* bringOver(id: string): SagaGenerator<void> {
    const file = (yield* select(selectQueue)).get(id);
    // A file that was queued several times comes here as often, also after it has failed.
    if (!file || (file.status ?? PENDING) !== PENDING || inWork.has(id)) return;
    inWork.set(id, file);
    yield* put(updateFile(id, { status: running } as Partial<File>));
    const changes = yield* transfer(file);
    inWork.delete(id);
    const queued = (yield* select(selectQueue)).get(id);
    // It has changed during its transfer, and was queued again.
    if (queued?.status !== running) {
      if (queued) yield* letWait(queued);
      return;
    }
    yield* put(updateFile(id, changes));
    if ((yield* select(selectQueue)).isComplete()) yield* onEmptied();
  }

  /** When failed files were last tried again, in milliseconds. */
  const tries = new Map<string, number>();

  /** A sync has worked, so what has failed may work as well. */
  function* tryFailedAgain(): SagaGenerator<void> {
    const now = clock.now();
    const hasRested = (id: string) => !canWait || now - (tries.get(id) ?? 0) >= BETWEEN_TRIES;
    const failed = (yield* select(selectQueue))
      .values()
      .filter(({ id, status }) => status === ERROR && hasRested(id));
    if (failed.length === 0) return;
    for (const { id } of failed) tries.set(id, now);
    yield* put(addFilesToQueue(failed.map((file) => ({ ...file, status: PENDING }))));
  }

  function* work(...lines: readonly Channel<string>[]): SagaGenerator<never> {
    for (;;) {
      const taken = yield* race(lines.map((line) => take(line)));
      yield* call(waitForConnection);
      for (const id of taken) if (id !== undefined) yield* bringOver(id);
    }
  }

  yield* waitForInitialSync();
  yield* takeEvery(addFilesToQueue, enqueue);
  yield* takeEvery(syncDownDone, tryFailedAgain);
  if (canWait) yield* call(pause, START);
  yield* fork(work, waiting, waitingFilms);
  for (let others = WORKERS - 1; others > 0; others -= 1) yield* fork(work, waiting);
  if (!canWait) yield* race({ added: take(addFilesToQueue), pause: call(pause, START) });
  while (!(yield* call(attempt, "FILE_QUEUE_NOT_FILLED", hydrate))) yield* call(pause, BEFORE_ANOTHER_TRY);
}
