import { createAction } from "@reduxjs/toolkit";
import type { File, RowOf } from "../../database/entities";
import {
  COMPLETE,
  createFileQueueReducer,
  ERROR,
  type FileQueue,
  type QueuedFile,
  selectIncomplete,
} from "./fileQueue";

/** How far a file has come on its way to the file store. */
export const FileUploadStatus = {
  Pending: "pending",
  Uploading: "uploading",
  Complete: COMPLETE,
  Error: ERROR,
} as const;

/** A row of `File`, or what is known of it. */
export type FileUpload = QueuedFile & Partial<RowOf<typeof File>>;

export const FileUploadQueueActionType = {
  ADD_FILES_TO_UPLOAD_QUEUE: "ADD_FILES_TO_UPLOAD_QUEUE",
  REMOVE_FILES_FROM_UPLOAD_QUEUE: "REMOVE_FILES_TO_UPLOAD_QUEUE",
  UPDATE_FILE: "UPDATE_FILE",
  FILE_QUEUE_EMPTY: "FILE_QUEUE_EMPTY",
} as const;
const types = FileUploadQueueActionType;

export const addFilesToQueue = createAction(
  types.ADD_FILES_TO_UPLOAD_QUEUE,
  (files: readonly FileUpload[] = []): { payload: readonly FileUpload[] } => ({
    payload: files.map((file) => ({ status: FileUploadStatus.Pending, ...file })),
  }),
);
export const removeFilesFromQueue = createAction(
  types.REMOVE_FILES_FROM_UPLOAD_QUEUE,
  (ids: readonly string[] = []) => ({ payload: ids }),
);
export const updateFile = createAction(types.UPDATE_FILE, (id: string, changes: Partial<FileUpload>) => ({
  payload: { id, changes },
}));
/** Every file that was in the queue has arrived. */
export const fileQueueEmpty = createAction(types.FILE_QUEUE_EMPTY);

export const fileUploadActions = { addFilesToQueue, removeFilesFromQueue, updateFile };
export const fileUploadReducer = createFileQueueReducer<FileUpload>(fileUploadActions);

interface State {
  readonly fileUpload: FileQueue<FileUpload>;
}

export const selectUploads = (state: State): FileQueue<FileUpload> => state.fileUpload;
export const selectFileUploadQueue = (state: State): readonly FileUpload[] => Object.values(state.fileUpload);
export const selectFileFromUploadQueue = (state: State, id: string): FileUpload | undefined =>
  state.fileUpload[id];
export const selectIncompleteFileUploads = (state: State): readonly FileUpload[] =>
  selectIncomplete(state.fileUpload);

/** Until the file has arrived; also after a failure, since it is tried again. */
export const selectIsFileUploading = (state: State, id: string): boolean => {
  const file = state.fileUpload[id];
  return file !== undefined && file.status !== COMPLETE;
};
