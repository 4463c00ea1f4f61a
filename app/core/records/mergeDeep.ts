/*
 * Lays changes over a record and returns a new one, leaving the target as it was. A change to
 * undefined still overwrites.
 */
import { isRecord } from "./json";

/** Records inside are merged too; lists are replaced. */
export function mergeDeep<T extends object>(target: T, changes: object): T {
  const merged = Object.entries(changes).map(([key, value]: [string, unknown]) => {
    const current: unknown = target[key as keyof T];
    return [key, isRecord(current) && isRecord(value) ? mergeDeep(current, value) : value];
  });
  return { ...target, ...Object.fromEntries(merged) };
}
