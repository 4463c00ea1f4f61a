import type { FileInfo } from "./fileInfo";

/** Whether a company file is on this device. Only screens hold it. */
export const DownloadStatus = {
  DOWNLOADED: "downloaded",
  /** On its way. */
  DOWLOADING: "dowloading",
  /** Comes when there is a connection. */
  NOT_DOWNLOADED: "notDownloaded",
} as const;
export type DownloadStatus = (typeof DownloadStatus)[keyof typeof DownloadStatus];

type Content = Pick<FileInfo, "fileURI" | "html">;

/** An empty page has come too. */
export const isOnDevice = ({ fileURI, html }: Content): boolean => fileURI != null || html != null;

export const getDownloadStatus = (file: Content, isOnline: boolean): DownloadStatus => {
  if (isOnDevice(file)) return DownloadStatus.DOWNLOADED;
  return isOnline ? DownloadStatus.DOWLOADING : DownloadStatus.NOT_DOWNLOADED;
};
