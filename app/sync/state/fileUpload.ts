import { createAction } from "@reduxjs/toolkit";
import type { State } from "../../core/store/state";
import type { File, RowOf } from "../../database/entities";
import {
  COMPLETE,
  createFileQueueActions,
  createFileQueueReducer,
  ERROR,
  type FileQueue,
  PENDING,
  type QueuedFile,
  selectIncomplete,
} from "./fileQueue";

/** How far a file has come on its way to the file store. */
export const FileUploadStatus = {
  Pending: PENDING,
  Uploading: "uploading",
  Complete: COMPLETE,
  Error: ERROR,
} as const;

/** A row of `File`, or some of its columns. */
export type FileUpload = QueuedFile & Partial<RowOf<typeof File>>;

export const fileUploadActions = createFileQueueActions<FileUpload>(
  {
    add: "ADD_FILES_TO_UPLOAD_QUEUE",
    remove: "REMOVE_FILES_TO_UPLOAD_QUEUE",
    update: "UPDATE_FILE",
  },
  FileUploadStatus.Pending,
);
export const { addFilesToQueue } = fileUploadActions;
/** All files of the queue have been uploaded. */
export const fileQueueEmpty = createAction("FILE_QUEUE_EMPTY");

export const fileUploadReducer = createFileQueueReducer<FileUpload>(fileUploadActions);

declare module "../../core/store/state" {
  interface State {
    readonly fileUpload: FileQueue<FileUpload>;
  }
}

export const selectUploads = (state: State): FileQueue<FileUpload> => state.fileUpload;
export const selectIncompleteFileUploads = (state: State): readonly FileUpload[] =>
  selectIncomplete(state.fileUpload);

/** True until the file has arrived, also after a failure, since it is tried again. */
export const selectIsFileUploading = (state: State, id: string): boolean => {
  const file = state.fileUpload.get(id);
  return file !== undefined && file.status !== COMPLETE;
};
