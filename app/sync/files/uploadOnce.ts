import { type Batch, dbManager, updateRow } from "../../database";
import { File } from "../../database/entities/files";
import type { FileToUpload } from "./presignedAddress";
import { putFile, requestPlace, type UploadPlace, UploadRefusedError } from "./uploadFile";

// A run that ends too early never hears whether its file arrived. So the place where each file goes is noted first,
// and the next run sends it there again: it lies in the store once.

const CREATE_TABLE = "CREATE TABLE IF NOT EXISTS FileUpload (id TEXT PRIMARY KEY, place TEXT NOT NULL)";

/** The file is still there whatever is lost of this. */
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
    // The store takes it there for a short time only.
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

/** Brings a file of the location to the file store and notes in its row where it lies there. */
export const uploadOnce = async (file: FileToUpload, content: Blob): Promise<UploadPlace> => {
  const place = await send(file, content);
  await noteArrival(file, place);
  return place;
};
