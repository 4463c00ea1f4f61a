import type { Connection, PlainValue } from "../../../database";

/** A row as the server sent it: without the device's own columns, and perhaps without others. */
export type ReceivedRow = Readonly<Record<string, PlainValue>>;

/** What a table needs beyond the writing of its rows. A failure ends the commit of that table. */
export interface SyncHooks {
  /** Once, with all rows, before the first of them is written. Gives those that are to be written. */
  beforeUpsert?(rows: readonly ReceivedRow[], connection: Connection): Promise<readonly ReceivedRow[]>;
  /** After each committed batch, with its rows. */
  onSyncDownCompleted?(rows: readonly ReceivedRow[], connection: Connection): Promise<void>;
}
