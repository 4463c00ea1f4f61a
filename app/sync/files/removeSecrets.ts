import { quoteName } from "../../database/sql";
import { sqlite, type SqlStatement } from "../../platform/sqlite";

/** Columns with what opens something: a person's sign-in, messages to a device, a gateway. */
const SECRETS = ["pin", "pushToken", "password", "passwordSalt"];

/** Empties these columns in a closed copy of a database before it is sent to support, which doesn't need them. */
export const removeSecrets = async (fileName: string): Promise<void> => {
  const database = await sqlite.open(fileName);
  try {
    // Asks the file for its tables: a copy may come from a device whose migrations have failed.
    const [found] = await database.batch([
      [
        `SELECT tables.name AS "table", columns.name AS "column"
         FROM sqlite_master AS tables JOIN pragma_table_info(tables.name) AS columns
         WHERE tables.type = 'table' AND columns.name IN (SELECT value FROM json_each(?))`,
        [JSON.stringify(SECRETS)],
      ],
    ]);
    const columns = found?.rows ?? [];
    await database.batch([
      ...columns.map(({ table, column }): SqlStatement => [
        `UPDATE ${quoteName(String(table))} SET ${quoteName(String(column))} = NULL`,
      ]),
      // Its addresses are signed: the file store takes whatever is sent there.
      ["DROP TABLE IF EXISTS FileUpload"],
    ]);
    // VACUUM writes the file anew. Otherwise what was deleted would remain in its unused parts.
    await database.batch([["VACUUM"]]);
  } finally {
    await database.close();
  }
};
