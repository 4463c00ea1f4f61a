/** From a row to the servers' time, in seconds, by which they had taken what was last sent of it. */
const takenAt = new Map<string, number>();

/** Longer than a message stays on its way. */
const REMEMBERED = 24 * 3600;

const keyOf = (table: string, itemId: string): string => `${table}/${itemId}`;

export const noteSentRows = (rows: ReadonlyMap<string, readonly string[]>, time: number): void => {
  for (const [key, taken] of takenAt) if (taken < time - REMEMBERED) takenAt.delete(key);
  for (const [table, itemIds] of rows) for (const itemId of itemIds) takenAt.set(keyOf(table, itemId), time);
};

/**
 * Whether the server wrote a row before it took what this device has sent of it since. Nothing else would tell: the row's
 * mark is gone, and its own time still names the version that the change began with. Of the same second nobody knows; the
 * next download brings the row all the same.
 */
export const isOvertaken = (table: string, itemId: string, serverTime: number): boolean =>
  serverTime <= (takenAt.get(keyOf(table, itemId)) ?? 0);
