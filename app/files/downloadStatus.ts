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

/** An empty page has come too. */
export const getDownloadStatus = (
  { fileURI, html }: Pick<FileInfo, "fileURI" | "html">,
  isOnline: boolean,
): DownloadStatus => {
  if (fileURI != null || html != null) return DownloadStatus.DOWNLOADED;
  return isOnline ? DownloadStatus.DOWLOADING : DownloadStatus.NOT_DOWNLOADED;
};
