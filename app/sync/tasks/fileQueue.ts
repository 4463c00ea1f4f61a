import { createAction, type UnknownAction } from "@reduxjs/toolkit";
import { buffers, channel } from "redux-saga";
import { call, fork, put, race, type SagaGenerator, select, take, takeEvery } from "typed-redux-saga";
import { attempt } from "../../core/async/attempt";
import { pause } from "../../core/async/pause";
import { initialSyncDone } from "../../state/syncInfo";
import { waitForConnection } from "./waitForConnection";

// What the queue of files going up and that of files coming down have in common.

export interface QueuedFile {
  readonly id: string;
  readonly isThumb?: number | null;
  /** A file without one waits. */
  readonly status?: string;
  readonly error?: unknown;
}

/** By id, in the order in which they first came. A map, since there can be thousands: a record takes long to list. */
export type FileQueue<File> = ReadonlyMap<string, File>;

export const COMPLETE = "complete";
export const ERROR = "error";

interface ActionTypes {
  readonly add: string;
  readonly remove: string;
  readonly update: string;
}

/** `status` is what a file's entry says at first. */
export const createFileQueueActions = <File extends QueuedFile>(types: ActionTypes, status?: string) => ({
  addFilesToQueue: createAction(types.add, (files: readonly File[] = []): { payload: readonly File[] } => ({
    payload: status === undefined ? files : files.map((file) => ({ status, ...file })),
  })),
  removeFilesFromQueue: createAction(types.remove, (ids: readonly string[] = []) => ({ payload: ids })),
  updateFile: createAction(types.update, (id: string, changes: Partial<File>) => ({
    payload: { id, changes },
  })),
});
type FileQueueActions<File extends QueuedFile> = ReturnType<typeof createFileQueueActions<File>>;

/** Plain, since a toolkit reducer hands over a proxy, and copying that takes long with thousands of files. */
export const createFileQueueReducer =
  <File extends QueuedFile>({ addFilesToQueue, removeFilesFromQueue, updateFile }: FileQueueActions<File>) =>
  (files: FileQueue<File> = new Map(), action: UnknownAction): FileQueue<File> => {
    if (addFilesToQueue.match(action))
      return new Map([...files, ...action.payload.map((file) => [file.id, file] as const)]);
    if (removeFilesFromQueue.match(action))
      return new Map([...files].filter(([id]) => !action.payload.includes(id)));
    if (updateFile.match(action)) {
      const { id, changes } = action.payload;
      return new Map(files).set(id, { ...(files.get(id) as File), ...changes });
    }
    return files;
  };

export const selectIncomplete = <File extends QueuedFile>(files: FileQueue<File>): readonly File[] =>
  [...files.values()].filter(({ status }) => status !== COMPLETE);

const WORKERS = 5;
const START = 10_000;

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
    if (selectIncomplete(yield* select(selectQueue)).length === 0) yield* onEmptied();
  }

  function* work(): SagaGenerator<never> {
    for (;;) {
      const id = yield* take(waiting);
      yield* call(waitForConnection);
      yield* bringOver(id);
    }
  }

  yield* take(initialSyncDone);
  yield* takeEvery(addFilesToQueue, enqueue);
  if (canWait) yield* call(pause, START);
  for (let count = 0; count < WORKERS; count += 1) yield* fork(work);
  if (!canWait) yield* race({ added: take(addFilesToQueue), pause: call(pause, START) });
  yield* call(attempt, "FILE_QUEUE_NOT_FILLED", hydrate);
}
