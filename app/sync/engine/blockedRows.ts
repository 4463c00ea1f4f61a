import type { Mark } from "./syncUp";

// A firewall between device and server refuses what it takes for an attack, such as a note that reads like SQL. Rows that it
// has refused wait until all others are sent, and are then tried again.

/** Names of their marks, the one tried last at the end. A row that was changed has a new mark, and is no longer blocked. */
const blocked = new Set<string>();

const nameMark = ({ id, itemId }: Mark): string => `${id}/${itemId}`;

export const countBlocked = (): number => blocked.size;

/** Gives whether the row wasn't known as blocked yet. */
export const noteBlocked = (mark: Mark): boolean => {
  const isNew = !blocked.delete(nameMark(mark));
  blocked.add(nameMark(mark));
  return isNew;
};

export const forgetBlocked = (marks: readonly Mark[]): void => {
  for (const mark of marks) blocked.delete(nameMark(mark));
};

/** At most `size` marks, in the order of the upload. Of blocked rows, those that were tried longest ago are next. */
export const chooseNext = (waiting: readonly Mark[], size = Infinity): readonly Mark[] => {
  const others = waiting.filter((mark) => !blocked.has(nameMark(mark)));
  if (others.length > 0) return others.slice(0, size);
  const names = new Set(waiting.map(nameMark));
  const next = new Set([...blocked].filter((name) => names.has(name)).slice(0, size));
  return waiting.filter((mark) => next.has(nameMark(mark)));
};
