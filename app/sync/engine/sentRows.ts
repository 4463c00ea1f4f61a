import { getTime } from "../../core/time/serverTime";

/** From a row to the servers' time, in seconds, at which it was last sent. */
const sentAt = new Map<string, number>();

/** Longer than a message stays on its way. */
const REMEMBERED = 24 * 3600;
/** The servers' time is known to the second or so. */
const UNCERTAINTY = 2;

const keyOf = (table: string, itemId: string): string => `${table}/${itemId}`;

/** To be asked before the rows are sent. */
export const getSendingTime = (): number => Math.floor(getTime() / 1000) - UNCERTAINTY;

export const noteSentRows = (rows: ReadonlyMap<string, readonly string[]>, time: number): void => {
  for (const [key, sent] of sentAt) if (sent < time - REMEMBERED) sentAt.delete(key);
  for (const [table, itemIds] of rows) for (const itemId of itemIds) sentAt.set(keyOf(table, itemId), time);
};

/**
 * Whether the server wrote a row before it got what this device has sent of it since. Nothing else would tell: the row's
 * mark is gone, and its own time still names the version that the change began with.
 */
export const isOvertaken = (table: string, itemId: string, serverTime: number): boolean =>
  serverTime < (sentAt.get(keyOf(table, itemId)) ?? 0);
