/*
 * Turns punches into worked time, overtime, breaks and, if asked for, costs. `getStats` goes
 * through the people one by one: each punch gets its stats from what the person had worked before
 * it, these are summed by business day, and the days are summed for the person. The days of all
 * people are then merged into the totals of each day and of the whole period. Everything builds on
 * the stats of single punches, so their order within a person matters.
 */
import { groupBy } from "../../core/records/groupBy";
import { type LocationTime, timeUtils } from "../../core/time/locationTime";
import { getOvertimeDuration, type TotalsBefore } from "./overtime";
import { addDecimal, getLaborCost, type Stats, type StatsOptions, sumStats } from "./stats";

/** The keys of `shiftActivitiesDurations`. */
export const SHIFT_ACTIVITY_TYPES = { BREAK: 0 } as const;

interface ShiftActivity {
  readonly type: number;
  /** In unix seconds, like all times here. */
  readonly start: number;
  /**
   * Null while the break goes on.
   */
  readonly end: number | null;
}

export interface Punch {
  readonly id: string;
  readonly clockIn: number;
  /**
   * Null while the person is clocked in.
   */
  readonly clockOut: number | null;
  readonly shiftActivities?: readonly ShiftActivity[];
}

interface Person {
  /** Sorted by their clock-in: overtime depends on what somebody has worked before. */
  readonly clockPunches: readonly Punch[];
  /** The pay for an hour. */
  readonly rate?: number;
}

interface Options extends StatsOptions, Omit<LocationTime, "language"> {
  /** Earlier punches count only for the overtime of their week. */
  readonly periodStart?: number;
  /**
   * Inclusive, like the start. Without bounds every punch counts.
   */
  readonly periodEnd?: number;
}

type ByKey<Value> = Readonly<Record<string, Value>>;

interface PeriodStats extends Stats {
  readonly clockPunchesStats: ByKey<Stats>;
  /** `days` has business days as keys, such as "2026-03-08". */
  readonly peopleStats: ByKey<Stats & { readonly days: ByKey<Stats> }>;
  readonly dayStats: ByKey<Stats>;
}

/** A running break counts nothing yet. */
const getShiftActivityDuration = (activities: readonly ShiftActivity[]): number =>
  activities.reduce((sum, { start, end }) => sum + Math.max(0, (end ?? start) - start), 0);

const getShiftActivitiesDurations = (activities: readonly ShiftActivity[]): ByKey<number> => {
  const byType = groupBy(activities, ({ type }) => String(type));
  return Object.fromEntries(Array.from(byType, ([type, those]) => [type, getShiftActivityDuration(those)]));
};

/** Worked time without breaks. 0 while somebody is still clocked in. */
const getPunchDuration = ({ clockIn, clockOut, shiftActivities = [] }: Punch): number =>
  Math.max(0, (clockOut ?? clockIn) - clockIn - getShiftActivityDuration(shiftActivities));

/**
 * Splits a punch over the overtime levels, and what no level takes is regular time. Ten hours on a
 * fresh day with thresholds of 12 and 8 give 0 and 2 hours of overtime, and 8 regular ones.
 */
const getPunchStats = ({ rate = 0 }: Person, punch: Punch, totals: TotalsBefore, options: Options): Stats => {
  const { includeCosts } = options;
  const totalDuration = getPunchDuration(punch);
  let regularDuration = totalDuration;
  const overtimeLevels = options.overtimeLevels.map((ref) => {
    const overtimeDuration = getOvertimeDuration(ref, regularDuration, totals);
    // The next level sees only what this one has left, so no second is counted twice. That is why
    // the order of the levels matters.
    regularDuration -= overtimeDuration;
    // Without costs or without a rate, the level gets no cost field, and `addDecimal` takes the
    // missing value as 0.
    const levelRate = includeCosts ? rate * ref.payrateMultiplier : 0;
    return {
      ref,
      overtimeDuration,
      ...(levelRate !== 0 && { overtimeCost: getLaborCost(overtimeDuration, levelRate) }),
    };
  });
  const regularCost = getLaborCost(regularDuration, rate);
  const overtimeCost = overtimeLevels.reduce((sum, level) => addDecimal(sum, level.overtimeCost), 0);
  return {
    totalDuration,
    regularDuration,
    overtimeDuration: totalDuration - regularDuration,
    shiftActivitiesDurations: punch.shiftActivities
      ? getShiftActivitiesDurations(punch.shiftActivities)
      : null,
    ...(includeCosts && { regularCost, overtimeCost, totalCost: addDecimal(regularCost, overtimeCost) }),
    overtimeLevels,
  };
};

/**
 * Walks through the punches with running totals for the day and the week, which begin anew when
 * the key changes. An unsorted list would reset them in the middle of a day.
 */
const getPersonClockPunchStats = (person: Person, options: Options): ByKey<Stats> => {
  const { periodStart = -Infinity, periodEnd = Infinity } = options;
  const { getDay, getStartOfWeek } = timeUtils(options);
  const stats: Record<string, Stats> = {};
  let day = { key: "", total: 0 };
  let week = { key: "", total: 0 };
  for (const punch of person.clockPunches) {
    const { id, clockIn } = punch;
    const duration = getPunchDuration(punch);
    const [dayKey, weekKey] = [getDay(clockIn), getStartOfWeek(clockIn)];
    if (week.key !== weekKey) week = { key: weekKey, total: 0 };
    // A punch outside the period gets no stats and leaves the total of the day alone, but its
    // hours still go into the week below.
    if (clockIn >= periodStart && clockIn <= periodEnd) {
      if (day.key !== dayKey) day = { key: dayKey, total: 0 };
      stats[id] = getPunchStats(person, punch, { dayTotal: day.total, weekTotal: week.total }, options);
      // Added after the stats are made, since these need the hours before the punch.
      day.total += duration;
    }
    week.total += duration;
  }
  return stats;
};

const sumByDay = (
  entries: readonly (readonly [day: string, stats: Stats])[],
  options: Options,
): ByKey<Stats> => {
  const byDay = groupBy(entries, ([day]) => day);
  return Object.fromEntries(
    Array.from(byDay, ([day, those]) => [
      day,
      sumStats(
        those.map(([, stats]) => stats),
        options,
      ),
    ]),
  );
};

/** Adds up the hours of some people: for each punch, person and day, and all together. */
export const getStats = (people: Readonly<Record<string, Person>>, options: Options): PeriodStats => {
  const { getDay } = timeUtils(options);
  const sum = (stats: ByKey<Stats>) => sumStats(Object.values(stats), options);
  const clockPunchesStats: Record<string, Stats> = {};
  const peopleStats: Record<string, Stats & { readonly days: ByKey<Stats> }> = {};
  for (const [key, person] of Object.entries(people)) {
    const punchStats = getPersonClockPunchStats(person, options);
    // Punch ids have to be unique across all people, as a repeated one would replace the earlier
    // stats.
    Object.assign(clockPunchesStats, punchStats);
    // Punches outside the period have no stats and drop out here.
    const ofDays = person.clockPunches.flatMap(({ id, clockIn }) => {
      const stats = punchStats[id];
      return stats ? [[getDay(clockIn), stats] as const] : [];
    });
    const days = sumByDay(ofDays, options);
    peopleStats[key] = { ...sum(days), days };
  }
  // Entries of several people for the same day are merged into one.
  const dayStats = sumByDay(
    Object.values(peopleStats).flatMap(({ days }) => Object.entries(days)),
    options,
  );
  return { ...sum(dayStats), dayStats, peopleStats, clockPunchesStats };
};
