import type { Connection, ManyRows } from "../../database";

/** How far a location's first download has come, so that an interrupted one can go on from there. */
export interface DownloadProgress {
  readonly tables: readonly string[];
  readonly daysToSyncBack: number | null;
  /** Server time of the data in all pages; 0 before the first page. */
  readonly timestamp: number;
  readonly rowsDone: number;
}

/**
 * This table is in the same file as the rows, and exists only during the download. So it never claims more rows than
 * there are, even after a power cut, and is deleted with the database.
 */
const CREATE_TABLE =
  "CREATE TABLE IF NOT EXISTS DownloadProgress (id INTEGER PRIMARY KEY, progress TEXT NOT NULL)";

export const DROP_DOWNLOAD_PROGRESS = "DROP TABLE IF EXISTS DownloadProgress";

export const readDownloadProgress = async (connection: Connection): Promise<DownloadProgress | undefined> => {
  const [row] = await connection.executeSql([[CREATE_TABLE], ["SELECT progress FROM DownloadProgress"]]);
  return row && (JSON.parse(String(row.progress)) as DownloadProgress);
};

/** Written in the same transaction as the rows of a page. */
export const noteProgress = (progress: DownloadProgress): ManyRows => ({
  sql: "INSERT OR REPLACE INTO DownloadProgress (id, progress) VALUES (?, ?)",
  rows: [[1, JSON.stringify(progress)]],
});
