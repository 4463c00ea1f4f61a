import { SUPPORTED_IMAGE_EXTENSIONS } from "../../core/constants";
import { fromSeconds } from "../../core/time";
import { getFullPath } from "../../database/paths";
import { DownloadQueueFileType, type FileDownload, FileDownloadStatus } from "./fileDownload";
import { type FileUpload, FileUploadStatus } from "./fileUpload";

/** What travels, and which way. */
export enum SyncType {
  RecordsUp,
  FilesUp,
  FilesDown,
}

/** The progress of a listed file. */
export enum SyncState {
  Pending,
  InProgress,
  Done,
  Error,
}

const STATES: Readonly<Record<string, SyncState | undefined>> = {
  [FileUploadStatus.Complete]: SyncState.Done,
  [FileUploadStatus.Error]: SyncState.Error,
  [FileUploadStatus.Uploading]: SyncState.InProgress,
  [FileDownloadStatus.Downloading]: SyncState.InProgress,
};

/** A file in the lists of uploads and downloads. */
export interface ListedFile {
  readonly id: string;
  readonly name: string;
  /** When the file was made. */
  readonly details: string;
  readonly status: SyncState;
  /** Path on the device, for images. */
  readonly thumbnail?: string;
}

const getState = ({ status }: FileUpload | FileDownload): SyncState =>
  STATES[status ?? ""] ?? SyncState.Pending;

export const toListedFile = (file: FileUpload | FileDownload, locationId: string): ListedFile => {
  const { id } = file;
  const status = getState(file);
  if (file.type === DownloadQueueFileType.Font) return { id, name: id, details: "??", status };
  const { fileExtension, createTime, local } = file;
  const isImage = fileExtension && SUPPORTED_IMAGE_EXTENSIONS.includes(fileExtension.toLowerCase());
  return {
    id,
    name: fileExtension ? `${id}.${fileExtension}` : id,
    details: createTime ? fromSeconds(createTime).format("ll LTS") : "??",
    status,
    ...(local && isImage && { thumbnail: getFullPath(local, locationId) }),
  };
};

/** Running transfers first. The order within each group stays. */
export const sortFiles = <File extends FileUpload | FileDownload>(
  files: readonly File[],
): readonly File[] => {
  const onTheirWay: File[] = [];
  const others: File[] = [];
  for (const file of files) (getState(file) === SyncState.InProgress ? onTheirWay : others).push(file);
  return [...onTheirWay, ...others];
};
