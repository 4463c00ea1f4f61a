import { HTTP_FORBIDDEN } from "../../core/constants";
import { HttpError } from "../../http/httpClient";
import type { Mark } from "./syncUp";

// A firewall between device and server refuses what it takes for an attack, such as a note that reads like SQL. It refuses the
// whole request, which is then tried without the rows that were refused alone before.

/** Numbers of their marks, the one tried last at the end. A row that was changed has a new mark, and is no longer blocked. */
const blocked = new Set<number>();

export const isBlocked = (error: unknown): boolean =>
  error instanceof HttpError && error.response?.status === HTTP_FORBIDDEN;

/** Gives whether the row wasn't known as blocked yet. */
export const noteBlocked = ({ id }: Mark): boolean => {
  const isNew = !blocked.delete(id);
  blocked.add(id);
  return isNew;
};

/** At most `size` marks, in the order of the upload. Of blocked rows, those that were tried longest ago are next. */
export const chooseNext = (waiting: readonly Mark[], size = waiting.length): readonly Mark[] => {
  const others = waiting.filter(({ id }) => !blocked.has(id));
  if (others.length > 0) return others.slice(0, size);
  const ids = new Set(waiting.map(({ id }) => id));
  const next = new Set([...blocked].filter((id) => ids.has(id)).slice(0, size));
  return waiting.filter(({ id }) => next.has(id));
};
