import type { FileInfo } from "./fileInfo";

/** Whether a company file is on this device. These values are not stored. */
export const DownloadStatus = {
  DOWNLOADED: "downloaded",
  /** Being downloaded. */
  DOWLOADING: "dowloading",
  /** Will be downloaded when there is a connection. */
  NOT_DOWNLOADED: "notDownloaded",
} as const;
export type DownloadStatus = (typeof DownloadStatus)[keyof typeof DownloadStatus];

type Content = Pick<FileInfo, "fileURI" | "html">;

/** Compares with null, since an empty page counts, too. */
export const isOnDevice = ({ fileURI, html }: Content): boolean => fileURI != null || html != null;

export const getDownloadStatus = (file: Content, isOnline: boolean): DownloadStatus => {
  if (isOnDevice(file)) return DownloadStatus.DOWNLOADED;
  return isOnline ? DownloadStatus.DOWLOADING : DownloadStatus.NOT_DOWNLOADED;
};
