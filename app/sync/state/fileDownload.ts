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

/** The `type` of files in the queue. Only fonts have one of these; company files have the number in their row. */
export const DownloadQueueFileType = { CompanyFile: "companyFile", Font: "font" } as const;

/** How far a file has come on its way to this device. */
export const FileDownloadStatus = {
  Pending: PENDING,
  Downloading: "downloading",
  Complete: COMPLETE,
  Error: ERROR,
} as const;

type FileRow = Partial<RowOf<typeof File>>;

export interface FontDownload extends QueuedFile {
  readonly type: typeof DownloadQueueFileType.Font;
  readonly uri: string;
  /** Also the id of the font. */
  readonly filename: string;
}
export type CompanyFileDownload = QueuedFile & FileRow;
export type FileDownload = FontDownload | CompanyFileDownload;

export const fileDownloadActions = createFileQueueActions<FileDownload>({
  add: "ADD_FILES_TO_DOWNLOAD_QUEUE",
  remove: "REMOVE_FILES_FROM_DOWNLOAD_QUEUE",
  update: "UPDATE_DOWNLOAD_FILE",
});
export const { addFilesToQueue } = fileDownloadActions;
export const fileDownloadReducer = createFileQueueReducer<FileDownload>(fileDownloadActions);

declare module "../../core/store/state" {
  interface State {
    readonly fileDownload: FileQueue<FileDownload>;
  }
}

export const selectDownloads = (state: State): FileQueue<FileDownload> => state.fileDownload;
export const selectIncompleteFileDownloads = (state: State): readonly FileDownload[] =>
  selectIncomplete(state.fileDownload);
