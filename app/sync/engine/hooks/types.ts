import type { Connection, PlainValue } from "../../../database";

/** A row as the server has sent it. It lacks the columns that only the device has, and maybe others. */
export type ReceivedRow = Readonly<Record<string, PlainValue>>;

/** What else happens when rows of a table come. An error stops writing that table. */
export interface SyncHooks {
  /**
   * Called once with all rows before any is written. Gives the rows to write. The whole table comes in the first
   * download, and after some updates.
   */
  beforeUpsert?(
    rows: readonly ReceivedRow[],
    connection: Connection,
    isWholeTable: boolean,
  ): Promise<readonly ReceivedRow[]>;
  /** Called after each committed batch, with its rows and their version. */
  onSyncDownCompleted?(
    rows: readonly ReceivedRow[],
    connection: Connection,
    syncedTime: number,
  ): Promise<void>;
}
