import { FILE_TYPES } from "../../core/constants";
import { logGeneral } from "../../core/logging";
import { dbManager } from "../../database";
import { files as storage } from "../../platform/files";
import { sqlite } from "../../platform/sqlite";
import { uploadFile } from "./uploadFile";

/**
 * The same without people's PINs, which help nobody to find a fault. Copied anew, since a file keeps what was overwritten in
 * the parts that it no longer uses.
 */
const copyWithoutPins = async (copy: string, name: string): Promise<void> => {
  const database = await sqlite.open(copy);
  try {
    await database.batch([["UPDATE Person SET pin = NULL"]]);
    await database.copyTo(name);
  } finally {
    await database.close();
  }
};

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
  const withoutPins = `support_${copy}`;
  // Devices send files, and make no blob of bytes.
  const sent = `sent/${copy}`;
  try {
    await copyWithoutPins(copy, withoutPins);
    await storage.write(sent, await sqlite.bytes(withoutPins));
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
    for (const name of [copy, withoutPins]) await sqlite.remove(name);
  }
};
