import { call, put, type SagaGenerator } from "typed-redux-saga";
import { attempt } from "../../core/async/attempt";
import { FILE_TYPES } from "../../core/constants";
import { logFileDownload, serialiseError } from "../../core/logging";
import { dispatchAction } from "../../core/store/bridge";
import { nowInSeconds } from "../../core/time";
import { dbManager } from "../../database";
import { updateSyncItem } from "../../state/syncInfo";
import { downloadFile, downloadFont } from "../files/downloadFile";
import { addPendingFontsToQueue } from "../files/fonts";
import {
  addFilesToQueue,
  type CompanyFileDownload,
  DownloadQueueFileType,
  type FileDownload,
  fileDownloadActions,
  FileDownloadStatus,
  selectDownloads,
} from "../state/fileDownload";
import { runFileQueue } from "./fileQueue";

/**
 * Files of these types are downloaded in advance. Photos of answers and notes are fetched when somebody looks at them.
 */
const DOWNLOADED_TYPES: readonly number[] = [
  FILE_TYPES.INFORMATION,
  FILE_TYPES.EMPLOYEE_PHOTO,
  FILE_TYPES.LOGO,
  FILE_TYPES.LABEL_BACKGROUND_IMAGE,
  FILE_TYPES.LABEL_IMAGE,
  FILE_TYPES.LABEL_ITEM_IMAGE,
];

/** What labels need comes before the library, which is by far the largest part, and small files before films. */
const MISSING_FILES = `SELECT * FROM File WHERE coalesce(downloaded, 0) = 0 AND s3File IS NOT NULL
  AND type IN (${DOWNLOADED_TYPES.join(", ")})
  ORDER BY coalesce(isThumb, 0) DESC, type = ${FILE_TYPES.INFORMATION}, bytes`;

const addMissingFonts = async (): Promise<void> => {
  const [fonts] = await dbManager.runReadQuery(
    "SELECT value FROM SharedConstant WHERE name = 'FONTS' AND active = 1",
  );
  if (fonts) await addPendingFontsToQueue(String(fonts.value));
};

/** Queues the files that the location's rows name and that aren't on this device. */
export const hydrateDownloadQueue = async (): Promise<void> => {
  await attempt("FONTS_NOT_READ", addMissingFonts);
  await dispatchAction(addFilesToQueue(await dbManager.runReadQuery<CompanyFileDownload>(MISSING_FILES)));
};

function* download(file: FileDownload): SagaGenerator<Partial<FileDownload>> {
  try {
    if (file.type === DownloadQueueFileType.Font) yield* call(downloadFont, file);
    else yield* call(downloadFile, file);
    return { status: FileDownloadStatus.Complete };
  } catch (error) {
    const serialised = serialiseError(error);
    logFileDownload("downloadFilesFromQueue failed", {
      errorText: serialised.message,
      "%error": JSON.stringify(serialised),
    });
    return { status: FileDownloadStatus.Error, error };
  }
}

/** Brings the location's files onto the device. */
export const fileDownloadSaga = (): SagaGenerator<void> =>
  runFileQueue({
    actions: fileDownloadActions,
    selectQueue: selectDownloads,
    canWait: true,
    running: FileDownloadStatus.Downloading,
    transfer: download,
    hydrate: hydrateDownloadQueue,
    onEmptied: () => put(updateSyncItem("fileDownloadQueueEmptied", nowInSeconds())),
  });
