/** Whether a company file is on this device. Only screens hold it. */
export const DownloadStatus = {
  DOWNLOADED: "downloaded",
  /** On its way. */
  DOWLOADING: "dowloading",
  /** Comes when there is a connection. */
  NOT_DOWNLOADED: "notDownloaded",
} as const;
export type DownloadStatus = (typeof DownloadStatus)[keyof typeof DownloadStatus];
