import { sqlite } from "../../platform/sqlite";

/** From a closed database that leaves the device. PINs help nobody to find a fault. */
export const removePins = async (fileName: string): Promise<void> => {
  const database = await sqlite.open(fileName);
  try {
    await database.batch([["UPDATE Person SET pin = NULL"]]);
    // A file keeps what was overwritten in the parts that it no longer uses, and so does a plain copy of it.
    await database.batch([["VACUUM"]]);
  } finally {
    await database.close();
  }
};
