/**
 * Merges a trade's four lists of weekly hours into one list of weeks, each with the figures of the
 * people who have some. The lists are read in a fixed order, asker before coworker, and are
 * gathered in a map from week to owner to figures. Entries without an owner, a week or a number
 * are skipped, so a week without usable figures doesn't appear.
 */
interface Hours {
  readonly weekStartTimestamp?: number | null;
  readonly hours?: number | null;
}
type WeeklyHours = readonly Hours[] | null | undefined;

interface Trade<Person> {
  readonly originalShiftOwner?: Person | null;
  readonly requestedShiftOwner?: Person | null;
  readonly originalShiftOwnerCurrentHoursByWeek?: WeeklyHours;
  readonly originalShiftOwnerProjectedHoursByWeek?: WeeklyHours;
  readonly requestedShiftOwnerCurrentHoursByWeek?: WeeklyHours;
  readonly requestedShiftOwnerProjectedHoursByWeek?: WeeklyHours;
}

interface OwnerHours<Person> {
  readonly owner: Person;
  readonly currentHours?: number;
  readonly projectedHours?: number;
}

interface Week<Person> {
  readonly weekStartTimestamp: number;
  /** The person who asked for the trade comes first. */
  readonly owners: readonly OwnerHours<Person>[];
}

/** The hours of both people before and after a trade, week by week. */
export const separateByWeekStartTimestampAndOwner = <Person extends { readonly id: string }>(
  trade: Trade<Person>,
): readonly Week<Person>[] => {
  const { originalShiftOwner: asker, requestedShiftOwner: coworker } = trade;
  const sources = [
    [asker, "currentHours", trade.originalShiftOwnerCurrentHoursByWeek],
    [asker, "projectedHours", trade.originalShiftOwnerProjectedHoursByWeek],
    [coworker, "currentHours", trade.requestedShiftOwnerCurrentHoursByWeek],
    [coworker, "projectedHours", trade.requestedShiftOwnerProjectedHoursByWeek],
  ] as const;
  const weeks = new Map<number, Map<string, OwnerHours<Person>>>();
  // The order of the sources decides the order of the owners, because a Map keeps its keys in the
  // order of their first insertion.
  for (const [owner, key, list] of sources) {
    for (const { weekStartTimestamp, hours } of list ?? []) {
      // Compares with null instead of testing for truth, so 0 hours count as a figure.
      if (!owner || weekStartTimestamp == null || hours == null) continue;
      const week = weeks.get(weekStartTimestamp) ?? new Map<string, OwnerHours<Person>>();
      // Spreading the earlier entry keeps the current hours when the projected ones arrive: 36 and
      // then 44 end up in one object.
      weeks.set(weekStartTimestamp, week.set(owner.id, { owner, ...week.get(owner.id), [key]: hours }));
    }
  }
  return [...weeks]
    .toSorted(([one], [other]) => one - other)
    .map(([weekStartTimestamp, owners]) => ({ weekStartTimestamp, owners: [...owners.values()] }));
};
