import { FILE_TYPES } from "../../core/constants";
import { logGeneral } from "../../core/logging";
import { dbManager } from "../../database";
import { SENT_PATH } from "../../database/paths";
import { files as storage } from "../../platform/files";
import { sqlite } from "../../platform/sqlite";
import { removeSecrets } from "./removeSecrets";
import { uploadFile } from "./uploadFile";

/**
 * Sends a copy of a location's database to support. Says whether it arrived, so that nobody is thanked for a report
 * that was lost.
 */
export const uploadDatabase = async (fileName: string, reason: string): Promise<boolean> => {
  const files = dbManager.connections.write.getRepository("File");
  const records = await files.find({ where: { type: FILE_TYPES.SUPPORT_INFORMATION, local: fileName } });
  const [record] = records;
  if (!record || records.length > 1)
    throw new Error(`expected 1 record in db for file ${fileName}, found ${records.length}`);

  const copy = await dbManager.copyDBToBackup(fileName);
  // Sent as a file, because React Native can't make a blob from bytes.
  const sent = `${SENT_PATH}/${copy}`;
  try {
    await removeSecrets(copy);
    await storage.write(sent, await sqlite.bytes(copy));
    const { s3Bucket, s3File } = await uploadFile(record, await storage.uploadSource(sent));
    logGeneral("UPLOAD_LOCAL_DB", { file: fileName, s3Bucket, s3File, timestamp: "server_assigned", reason });
    files.update({ id: record.id, uploaded: 1, bucket: s3Bucket, s3File });
    await files.save();
    return true;
  } catch (error) {
    logGeneral.error("DB_UPLOAD_ERROR", error);
    return false;
  } finally {
    await storage.remove(sent);
    await sqlite.remove(copy);
  }
};
