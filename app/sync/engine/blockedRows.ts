import { HTTP_FORBIDDEN, UNSUPPORTED_APP_VERSION } from "../../core/constants";
import { groupBy } from "../../core/records/groupBy";
import { hasStatus } from "../../http/hasStatus";
import { HttpError } from "../../http/httpClient";
import { SyncError } from "./refusals";
import type { Mark } from "./syncUp";

// A server refuses the whole request for one row that it can't take, and a firewall before it for one that it takes for an
// attack, such as a note that reads like SQL. The request is then tried without the rows that were refused alone before.

/** The statuses of such requests. */
const REFUSED = new Set([400, HTTP_FORBIDDEN, 422, 500]);

/** So many blocked rows speak against their whole table: the server may not have it, or lack one of its columns. */
const MANY_OF_TABLE = 2;

/** Names of their marks, the one tried last at the end. A row that was changed has a new mark, and is no longer blocked. */
const blocked = new Set<string>();

/** The number alone says nothing: each location counts its marks from 1. */
const nameMark = ({ id, itemId }: Mark): string => `${id} ${itemId}`;
const isRowBlocked = (mark: Mark): boolean => blocked.has(nameMark(mark));

/** Whether a few of the rows may be the cause. A server that asks for an update takes none. */
export const isCausedByRows = (error: unknown): boolean =>
  error instanceof SyncError
    ? !hasStatus(error, UNSUPPORTED_APP_VERSION)
    : error instanceof HttpError && REFUSED.has(error.response?.status ?? 0);

/** Gives whether the row wasn't known as blocked yet. */
export const noteBlocked = (mark: Mark): boolean => {
  const name = nameMark(mark);
  const isNew = !blocked.delete(name);
  blocked.add(name);
  return isNew;
};

/**
 * At most `size` marks, in the order of the upload, and none of those that were `tried`. The rest of a table with many blocked
 * rows waits for the other tables, and blocked rows for everything. Of these, those that were tried longest ago are next.
 */
export const chooseNext = (
  marks: readonly Mark[],
  { size = marks.length, tried }: { readonly size?: number; readonly tried?: ReadonlySet<number> } = {},
): readonly Mark[] => {
  const waiting = marks.filter(({ id }) => !tried?.has(id));
  const others = waiting.filter((mark) => !isRowBlocked(mark));
  if (others.length > 0) {
    const blockedIn = groupBy(marks.filter(isRowBlocked), ({ tableName }) => tableName);
    const first = others.filter(({ tableName }) => (blockedIn.get(tableName)?.length ?? 0) < MANY_OF_TABLE);
    return (first.length > 0 ? first : others).slice(0, size);
  }
  const names = new Set(waiting.map(nameMark));
  const next = new Set([...blocked].filter((name) => names.has(name)).slice(0, size));
  return waiting.filter((mark) => next.has(nameMark(mark)));
};
