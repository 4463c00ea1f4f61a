import { createAction, type UnknownAction } from "@reduxjs/toolkit";

// Shared by the queues for uploads and downloads.

export interface QueuedFile {
  readonly id: string;
  readonly isThumb?: number | null;
  readonly fileExtension?: string | null;
  /** Its name in the file store. Another version has another one. */
  readonly s3File?: string | null;
  /** Without a status the file waits. */
  readonly status?: string;
  readonly error?: unknown;
}

const BLOCK = 128;

/**
 * Files by id, in the order in which they came. A company can have 20,000 files, and each changes twice on its way. So
 * a changed queue copies only the block with the changed file and shares the others.
 */
export class FileQueue<File extends QueuedFile> {
  private constructor(
    private readonly places: ReadonlyMap<string, number>,
    private readonly blocks: readonly (readonly File[])[],
  ) {}

  static of<File extends QueuedFile>(files: Iterable<File>): FileQueue<File> {
    const latest = new Map(Array.from(files, (file) => [file.id, file] as const));
    const inOrder = [...latest.values()];
    return new FileQueue(
      new Map(inOrder.map(({ id }, place) => [id, place] as const)),
      Array.from({ length: Math.ceil(inOrder.length / BLOCK) }, (_, at) =>
        inOrder.slice(at * BLOCK, (at + 1) * BLOCK),
      ),
    );
  }

  get(id: string): File | undefined {
    const place = this.places.get(id);
    return place === undefined ? undefined : this.blocks[Math.floor(place / BLOCK)]?.[place % BLOCK];
  }

  values(): readonly File[] {
    return this.blocks.flat();
  }

  with(file: File): FileQueue<File> {
    const place = this.places.get(file.id);
    if (place === undefined) return FileQueue.of([...this.values(), file]);
    const at = Math.floor(place / BLOCK);
    return new FileQueue(this.places, this.blocks.with(at, this.blocks[at]!.with(place % BLOCK, file)));
  }

  isComplete(): boolean {
    return this.blocks.every((block) => block.every(({ status }) => status === COMPLETE));
  }
}

export const PENDING = "pending";
export const COMPLETE = "complete";
export const ERROR = "error";

interface ActionTypes {
  readonly add: string;
  readonly remove: string;
  readonly update: string;
}

/** `status` is the first status of each file. */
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

/**
 * A plain reducer, since one of Redux Toolkit would wrap the queue in a proxy, which is slow with thousands of files.
 */
export const createFileQueueReducer =
  <File extends QueuedFile>({ addFilesToQueue, removeFilesFromQueue, updateFile }: FileQueueActions<File>) =>
  (files: FileQueue<File> = FileQueue.of<File>([]), action: UnknownAction): FileQueue<File> => {
    if (addFilesToQueue.match(action)) return FileQueue.of([...files.values(), ...action.payload]);
    if (removeFilesFromQueue.match(action)) {
      const removed = new Set(action.payload);
      return FileQueue.of(files.values().filter(({ id }) => !removed.has(id)));
    }
    if (updateFile.match(action)) {
      const { id, changes } = action.payload;
      return files.with({ ...(files.get(id) ?? { id }), ...changes } as File);
    }
    return files;
  };

export const selectIncomplete = <File extends QueuedFile>(files: FileQueue<File>): readonly File[] =>
  files.values().filter(({ status }) => status !== COMPLETE);
