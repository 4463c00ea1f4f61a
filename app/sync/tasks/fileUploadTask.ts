/*
 * Uploads queued files through the shared file queue and asks for a data sync once a batch has
 * gone through. For each waiting file runFileQueue calls transfer, which runs uploadFileSaga
 * around upload and gets back the changes for the entry. A failed upload comes back as an error
 * status instead of an exception, so one bad file doesn't stop the workers. Transfers that run
 * side by side share hasArrivals.
 */
import { call, put, type SagaGenerator, select } from "typed-redux-saga";
import { attempt } from "../../core/async/attempt";
import { logFileDownload, serialiseError } from "../../core/logging";
import { dispatchAction } from "../../core/store/bridge";
import { getTime } from "../../core/time/serverTime";
import { dbManager } from "../../database";
import { emitNewDirtyRecord } from "../../database/localChanges";
import { getFullPath } from "../../database/paths";
import { files } from "../../platform/files";
import { selectLocationId } from "../../state/auth/deviceAuth";
import { uploadOnce } from "../files/uploadOnce";
import {
  addFilesToQueue,
  fileQueueEmpty,
  type FileUpload,
  fileUploadActions,
  FileUploadStatus,
  selectIncompleteFileUploads,
  selectUploads,
} from "../state/fileUpload";
import { runFileQueue } from "./fileQueue";

const fileRepository = () => dbManager.connections.write.getRepository("File");

/**
 * The row is cleared only after the file is gone, so if the removal fails, the row still names the
 * path. Inside attempt, a failure here doesn't turn a finished upload into an error.
 */
const deleteLocalFile = (id: string, path: string) =>
  attempt("UPLOADED_FILE_NOT_DELETED", async () => {
    await files.remove(path);
    await dbManager.runWriteQuery("UPDATE File SET local = NULL, downloaded = 0 WHERE id = ?", [id]);
  });

/**
 * Fields of the row win over those of the queued entry. If no row is found, the spread adds
 * nothing and the entry is used as it is.
 */
const upload = async (queued: FileUpload, locationId: string): Promise<Partial<FileUpload>> => {
  // The queued entry may be incomplete or outdated, so the row is read.
  const file = { ...queued, ...(await fileRepository().findOne({ where: { id: queued.id } })) };
  if (file.uploaded) return { status: FileUploadStatus.Complete };
  // Ends as an error status in uploadFileSaga, and runFileQueue queues the file again after the
  // next syncDownDone.
  if (!file.local) throw new Error("The file is not on this device");
  const path = getFullPath(file.local.replace("file://", ""), locationId);
  const place = await uploadOnce(file, await files.uploadSource(path));
  if (file.deleteAfterUpload) await deleteLocalFile(file.id, path);
  return { status: FileUploadStatus.Complete, bucket: place.s3Bucket, s3File: place.s3File };
};

function* uploadFileSaga(file: FileUpload): SagaGenerator<Partial<FileUpload>> {
  const fields = { fileId: file.id, isThumbnail: file.isThumb };
  try {
    const locationId = yield* select(selectLocationId);
    logFileDownload("uploadFile started", fields);
    const changes = yield* call(upload, file, locationId ?? "");
    logFileDownload("uploadFile completed", fields);
    // The factor turns seconds into milliseconds: a createTime of 100 and a getTime() of 160,000
    // give 60,000.
    const duration = getTime() - (file.createTime ?? 0) * 1000;
    logFileDownload("FILE_UPLOAD_PENDING_DURATION", { duration });
    return changes;
  } catch (error) {
    const serialised = serialiseError(error);
    logFileDownload("uploadFile failed", {
      errorText: serialised.message,
      "%error": JSON.stringify(serialised),
    });
    return { status: FileUploadStatus.Error, error };
  }
}

const addPendingFiles = async (): Promise<void> =>
  dispatchAction(addFilesToQueue(await fileRepository().getUploadsPending()));

/** Uploads the files that were made on this device. */
export function* fileUploadSaga(): SagaGenerator<void> {
  let hasArrivals = false;

  /**
   * After the last of several files, asks for a sync: other devices can fetch a file once its row says where it is. Not
   * after each file, since every request delays the sync. The last file asks even if its own upload has failed.
   */
  function* transfer(file: FileUpload): SagaGenerator<Partial<FileUpload>> {
    const changes = yield* uploadFileSaga(file);
    hasArrivals ||= changes.status === FileUploadStatus.Complete;
    const queue = yield* select(selectIncompleteFileUploads);
    // This file's own entry still counts as uploading, since runFileQueue stores the changes only
    // after transfer returns, so its id is left out. If A arrives while B is uploading, A isn't
    // last; when B then fails, B is last and asks for the sync on behalf of A.
    const isLast = queue.every(({ id, status }) => id === file.id || status === FileUploadStatus.Error);
    if (hasArrivals && isLast) {
      hasArrivals = false;
      emitNewDirtyRecord();
    }
    return changes;
  }

  yield* runFileQueue({
    actions: fileUploadActions,
    selectQueue: selectUploads,
    running: FileUploadStatus.Uploading,
    transfer,
    hydrate: addPendingFiles,
    onEmptied: () => put(fileQueueEmpty()),
  });
}
