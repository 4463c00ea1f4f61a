/** What a manager decides on. */
interface Terms {
  readonly type?: unknown;
  readonly startTimestamp: number;
  readonly endTimestamp: number;
  readonly locationIds: readonly string[];
}

/**
 * The locations at which a changed request needs a new decision: for another time or kind all of them, otherwise those
 * that are new to it. The server goes by the same rule.
 */
export const getUndecidedLocationIds = (known: Terms, changed: Terms): readonly string[] => {
  const isSame = (["type", "startTimestamp", "endTimestamp"] as const).every(
    (field) => changed[field] === known[field],
  );
  return changed.locationIds.filter((id) => !isSame || !known.locationIds.includes(id));
};
