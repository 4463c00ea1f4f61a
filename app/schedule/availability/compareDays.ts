import { ScheduleAvailabilityType } from "../enums";
import type { TimeRange } from "./records";
import { areSameTimes, sortByStart } from "./timeRanges";

export const DayStyleTypes = {
  /** Only the replaced availability has this range. */
  Old: "OLD",
  New: "NEW",
  /** Both availabilities have this range, or there is nothing to compare with. */
  Same: "SAME",
  NotAvailable: "NOT_AVAILABLE",
} as const;
export type DayStyleType = (typeof DayStyleTypes)[keyof typeof DayStyleTypes];

interface DisplayedTimeRange extends TimeRange {
  readonly styleType: DayStyleType;
}

const isUnavailable = ({ type }: TimeRange): boolean => type === ScheduleAvailabilityType.Unavailable;

/** All days off are the same, whatever hours are stored for them. */
const isSameRange = (one: TimeRange, other: TimeRange): boolean =>
  one.type === other.type && (isUnavailable(one) || areSameTimes(one, other));

const getUnchangedStyle = (range: TimeRange): DayStyleType =>
  isUnavailable(range) ? DayStyleTypes.NotAvailable : DayStyleTypes.Same;

/** The ranges of a day, and those that they replace, in the order of the business day. */
export const enhanceTimeRanges = (
  contrastingRanges: readonly TimeRange[],
  ranges: readonly TimeRange[],
  dayStartHour: number,
): readonly DisplayedTimeRange[] => {
  const isCompared = contrastingRanges.length > 0;
  const all = [
    ...contrastingRanges.map((range) => ({ ...range, styleType: DayStyleTypes.Old })),
    ...ranges.map((range) => ({
      ...range,
      styleType: isCompared ? DayStyleTypes.New : getUnchangedStyle(range),
    })),
  ];
  const shown: DisplayedTimeRange[] = [];
  for (const range of all) {
    const at = shown.findIndex((other) => isSameRange(range, other));
    if (at === -1) shown.push(range);
    else shown[at] = { ...range, styleType: getUnchangedStyle(range) };
  }
  return sortByStart(shown, dayStartHour);
};
