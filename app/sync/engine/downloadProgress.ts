import type { Connection, ManyRows } from "../../database";

/** How far a location's first download has come, so that one that was cut off goes on from there. */
export interface DownloadProgress {
  readonly tables: readonly string[];
  readonly daysToSyncBack: number | null;
  /** Server time of the state that all pages show; 0 before the first one. */
  readonly timestamp: number;
  readonly rowsDone: number;
}

/**
 * Stands in the same file as the rows, for as long as they come: after a power cut it never claims more than is
 * there, and it goes when the database goes.
 */
const CREATE_TABLE =
  "CREATE TABLE IF NOT EXISTS DownloadProgress (id INTEGER PRIMARY KEY, progress TEXT NOT NULL)";

export const DROP_DOWNLOAD_PROGRESS = "DROP TABLE IF EXISTS DownloadProgress";

export const readDownloadProgress = async (connection: Connection): Promise<DownloadProgress | undefined> => {
  const [row] = await connection.executeSql([[CREATE_TABLE], ["SELECT progress FROM DownloadProgress"]]);
  return row && (JSON.parse(String(row.progress)) as DownloadProgress);
};

/** To be written together with the rows up to there. */
export const noteProgress = (progress: DownloadProgress): ManyRows => ({
  sql: "INSERT OR REPLACE INTO DownloadProgress (id, progress) VALUES (?, ?)",
  rows: [[1, JSON.stringify(progress)]],
});
