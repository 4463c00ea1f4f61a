import { retryEffect } from "../../core/async/retry";
import { logFileDownload, serialiseError } from "../../core/logging";
import { DeviceHttpClient, type HttpResponse, type UploadInfo } from "../../http";

/** Asks the server where a file is to go or to be had. Never fails: without an answer it gives null. */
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

/** The server has no row of the file yet, so it goes by what the file is. Copies of databases always have an id there. */
const isNew = ({ syncedTime, fileExtension }: FileToUpload) => !syncedTime && !fileExtension?.endsWith("db");

export const getAwsInfo = (file: FileToUpload): Promise<UploadInfo | null> =>
  ask(() =>
    isNew(file)
      ? DeviceHttpClient.getNewUploadInfo({ fileExtension: file.fileExtension ?? "", type: file.type ?? 0 })
      : DeviceHttpClient.getUploadInfo(file.id),
  );

/** Where the file can be fetched; for a short time. */
export const getAwsUrl = async (fileId: string): Promise<string | null> => {
  const address = await ask(() => DeviceHttpClient.getDownloadUrl(fileId));
  return typeof address === "string" ? address : null;
};
