import { buffers, channel } from "redux-saga";
import { call, fork, put, race, type SagaGenerator, select, take, takeEvery } from "typed-redux-saga";
import { attempt } from "../../core/async/attempt";
import { pause } from "../../core/async/pause";
import { waitForInitialSync } from "../../state/syncInfo";
import { COMPLETE, type FileQueue, type FileQueueActions, type QueuedFile } from "../state/fileQueue";
import { waitForConnection } from "./waitForConnection";

const WORKERS = 5;
const START = 10_000;
const BEFORE_ANOTHER_TRY = 10_000;

interface Transfers<State, File extends QueuedFile> {
  readonly actions: FileQueueActions<File>;
  readonly selectQueue: (state: State) => FileQueue<File>;
  /** Leaves the line to the first screens of a start. Others begin at once, with what the start brings along. */
  readonly canWait?: boolean;
  /** What a file's status says while it is on its way. */
  readonly running: string;
  /** Brings one file over, and gives what is to be noted of it. */
  readonly transfer: (file: File) => SagaGenerator<Partial<File>>;
  /** Finds what an earlier run left undone, and adds it. */
  readonly hydrate: () => Promise<unknown>;
  readonly onEmptied: () => SagaGenerator<unknown>;
}

/** Brings files over, a few at a time, from the moment when the location's data is on the device. */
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
  const inWork = new Set<string>();

  function* enqueue({ payload }: ReturnType<typeof addFilesToQueue>): SagaGenerator<void> {
    const smallFirst = [...payload].sort((a, b) => (b.isThumb ?? 0) - (a.isThumb ?? 0));
    for (const { id } of smallFirst) yield* put(waiting, id);
  }

  function* bringOver(id: string): SagaGenerator<void> {
    const file = (yield* select(selectQueue)).get(id);
    if (!file || file.status === COMPLETE || inWork.has(id)) return;
    inWork.add(id);
    yield* put(updateFile(id, { status: running } as Partial<File>));
    const changes = yield* transfer(file);
    inWork.delete(id);
    // Added again while it was on its way, so that it may have changed.
    if ((yield* select(selectQueue)).get(id)?.status !== running) {
      yield* put(waiting, id);
      return;
    }
    yield* put(updateFile(id, changes));
    if ((yield* select(selectQueue)).isComplete()) yield* onEmptied();
  }

  function* work(): SagaGenerator<never> {
    for (;;) {
      const id = yield* take(waiting);
      yield* call(waitForConnection);
      yield* bringOver(id);
    }
  }

  yield* waitForInitialSync();
  yield* takeEvery(addFilesToQueue, enqueue);
  if (canWait) yield* call(pause, START);
  for (let count = 0; count < WORKERS; count += 1) yield* fork(work);
  if (!canWait) yield* race({ added: take(addFilesToQueue), pause: call(pause, START) });
  while (!(yield* call(attempt, "FILE_QUEUE_NOT_FILLED", hydrate))) yield* call(pause, BEFORE_ANOTHER_TRY);
}
