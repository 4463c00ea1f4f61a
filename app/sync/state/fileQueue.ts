import { createAction, type UnknownAction } from "@reduxjs/toolkit";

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
export type FileQueueActions<File extends QueuedFile> = ReturnType<typeof createFileQueueActions<File>>;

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
