import { roundToHundredths } from "../../core/numbers/decimals";
import { ONE_HOUR_IN_SECONDS } from "../../core/time";
import type { OvertimeLevel } from "./overtime";

/** The hours of a punch, a day, a person or a pay period, in seconds. Costs are there only if they were asked for. */
export interface Stats {
  readonly totalDuration: number;
  readonly regularDuration: number;
  readonly overtimeDuration: number;
  /** The length of breaks by the number of their type. Null if there are no breaks. */
  readonly shiftActivitiesDurations: Readonly<Record<string, number>> | null;
  readonly regularCost?: number;
  readonly overtimeCost?: number;
  readonly totalCost?: number;
  /** One entry for each of the company's overtime levels, in the same order. */
  readonly overtimeLevels: readonly LevelStats[];
}

interface LevelStats {
  readonly ref: OvertimeLevel;
  readonly overtimeDuration: number;
  readonly overtimeCost?: number;
}

export interface StatsOptions {
  /** The highest threshold comes first, since each level takes its hours from those after it. */
  readonly overtimeLevels: readonly OvertimeLevel[];
  readonly includeCosts?: boolean;
}

/** Rounded to cents. `rate` is for an hour. */
export const getLaborCost = (duration: number, rate: number): number =>
  roundToHundredths((duration / ONE_HOUR_IN_SECONDS) * rate);

/** Rounded, since 0.1 + 0.2 is not exactly 0.3. */
export const addDecimal = (a = 0, b = 0): number => roundToHundredths(a + b);

const getStatTemplate = ({ overtimeLevels, includeCosts }: StatsOptions): Stats => ({
  totalDuration: 0,
  regularDuration: 0,
  overtimeDuration: 0,
  shiftActivitiesDurations: {},
  ...(includeCosts && { regularCost: 0, overtimeCost: 0, totalCost: 0 }),
  overtimeLevels: overtimeLevels.map((ref) => ({
    ref,
    overtimeDuration: 0,
    ...(includeCosts && { overtimeCost: 0 }),
  })),
});

export const sumStats = (records: readonly Stats[], options: StatsOptions): Stats => {
  const { includeCosts } = options;
  const addByType = (sums: Readonly<Record<string, number>>, added: Stats["shiftActivitiesDurations"]) =>
    Object.entries(added ?? {}).reduce(
      (all, [type, duration]) => ({ ...all, [type]: (all[type] ?? 0) + duration }),
      sums,
    );
  return records.reduce<Stats>(
    (sum, record) => ({
      totalDuration: sum.totalDuration + record.totalDuration,
      regularDuration: sum.regularDuration + record.regularDuration,
      overtimeDuration: sum.overtimeDuration + record.overtimeDuration,
      shiftActivitiesDurations: addByType(
        sum.shiftActivitiesDurations ?? {},
        record.shiftActivitiesDurations,
      ),
      ...(includeCosts && {
        regularCost: addDecimal(sum.regularCost, record.regularCost),
        overtimeCost: addDecimal(sum.overtimeCost, record.overtimeCost),
        totalCost: addDecimal(sum.totalCost, record.totalCost),
      }),
      overtimeLevels: sum.overtimeLevels.map((level, at) => {
        const added = record.overtimeLevels[at];
        return {
          ref: level.ref,
          overtimeDuration: level.overtimeDuration + (added?.overtimeDuration ?? 0),
          ...(includeCosts && { overtimeCost: addDecimal(level.overtimeCost, added?.overtimeCost) }),
        };
      }),
    }),
    getStatTemplate(options),
  );
};
