import { retryEffect } from "../../core/async/retry";
import { logFileDownload, serialiseError } from "../../core/logging";
import { DeviceHttpClient, type HttpResponse, type UploadInfo } from "../../http";

/** Asks the server for an address to upload to or download from. Null when no answer comes; it never fails. */
const ask = async <Answer>(request: () => Promise<HttpResponse<Answer>>): Promise<Answer | null> => {
  try {
    const { data } = await retryEffect(request);
    if (!data) throw new Error("getAwsUrl invalid response");
    return data;
  } catch (error) {
    const { message } = serialiseError(error);
    logFileDownload("getAwsUrl failed", {
      errorText: message,
      "%error": JSON.stringify(serialiseError(error)),
    });
    return null;
  }
};

export interface FileToUpload {
  readonly id: string;
  readonly fileExtension?: string | null;
  readonly type?: number | null;
  readonly syncedTime?: number | null;
}

/**
 * The server has no row for a new file, so it gets the file's type instead of its id. Copies of databases are always
 * sent by id.
 */
const isNew = ({ syncedTime, fileExtension }: FileToUpload) => !syncedTime && !fileExtension?.endsWith("db");

export const getAwsInfo = (file: FileToUpload): Promise<UploadInfo | null> =>
  ask(() =>
    isNew(file)
      ? DeviceHttpClient.getNewUploadInfo({ fileExtension: file.fileExtension ?? "", type: file.type ?? 0 })
      : DeviceHttpClient.getUploadInfo(file.id),
  );

/** An address from which the file can be downloaded for a short time. */
export const getAwsUrl = async (fileId: string): Promise<string | null> => {
  const address = await ask(() => DeviceHttpClient.getDownloadUrl(fileId));
  return typeof address === "string" ? address : null;
};
