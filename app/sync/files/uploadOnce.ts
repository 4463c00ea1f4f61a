import { type Batch, dbManager, updateRow } from "../../database";
import { File } from "../../database/entities/files";
import type { FileToUpload } from "./presignedAddress";
import { putFile, requestPlace, type UploadPlace, UploadRefusedError } from "./uploadFile";

// The place of each file is stored before its upload. When a run ends before it knows whether the file has arrived, the
// next one sends the file to the same place, so that the store has it only once.

const CREATE_TABLE = "CREATE TABLE IF NOT EXISTS FileUpload (id TEXT PRIMARY KEY, place TEXT NOT NULL)";

/** NORMAL is enough: if these rows are lost, the file is simply uploaded again. */
const run = (...batch: Batch) => dbManager.connections.write.executeSql(batch, { durability: "NORMAL" });

const findPlace = async (fileId: string): Promise<UploadPlace | undefined> => {
  const [row] = await run([CREATE_TABLE], ["SELECT place FROM FileUpload WHERE id = ?", [fileId]]);
  return row && (JSON.parse(String(row.place)) as UploadPlace);
};

const noteArrival = ({ id }: FileToUpload, { s3Bucket, s3File }: UploadPlace) =>
  run(...updateRow(File, { id, uploaded: 1, bucket: s3Bucket, s3File }), [
    "DELETE FROM FileUpload WHERE id = ?",
    [id],
  ]);

const sendAgain = async (place: UploadPlace, content: Blob): Promise<boolean> => {
  try {
    await putFile(place, content);
    return true;
  } catch (error) {
    // The store accepts files at a place for a short time only. After that a new one is requested.
    if (error instanceof UploadRefusedError) return false;
    throw error;
  }
};

const send = async (file: FileToUpload, content: Blob): Promise<UploadPlace> => {
  const known = await findPlace(file.id);
  if (known && (await sendAgain(known, content))) return known;
  const place = await requestPlace(file);
  await run(["INSERT OR REPLACE INTO FileUpload VALUES (?, ?)", [file.id, JSON.stringify(place)]]);
  await putFile(place, content);
  return place;
};

/** Uploads a file of the location and stores its place in its row. */
export const uploadOnce = async (file: FileToUpload, content: Blob): Promise<UploadPlace> => {
  const place = await send(file, content);
  await noteArrival(file, place);
  return place;
};
