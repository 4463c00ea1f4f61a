import { sqlite } from "../../platform/sqlite";

/** Removes the PINs from a closed copy of a database before it is sent to support, which doesn't need them. */
export const removePins = async (fileName: string): Promise<void> => {
  const database = await sqlite.open(fileName);
  try {
    await database.batch([["UPDATE Person SET pin = NULL"]]);
    // VACUUM writes the file anew. Otherwise the deleted PINs would remain in its unused parts.
    await database.batch([["VACUUM"]]);
  } finally {
    await database.close();
  }
};
