import type { Occurrence } from "./lists";

/**
 * What became of a list that has expired. One in eight was done late, some were forgotten, and some food was too warm, so
 * that reports have something to tell. The list's id decides on it: each start tells of the same days.
 */
export function withOutcome(list: Occurrence, now: number): Occurrence {
  const { id, checklist, expires } = list;
  const lot = Number.parseInt(id.slice(8, 12), 16) % 8;
  if (expires === null || expires > now || lot > 2) return list;
  const items = checklist.items.map((item) => ({ ...item, answer: item.warmAnswer ?? item.answer }));
  const past = { ...list, checklist: { ...checklist, items } };
  if (lot === 0) return { ...past, ending: "late" };
  return checklist.isForgotten ? { ...past, ending: "missed" } : past;
}
