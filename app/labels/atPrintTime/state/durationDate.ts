import { fromSeconds, now } from "../../../core/time";
import type { StoredDuration } from "../../../rendering/document/template";
import { addSeconds, readSeconds } from "../../../rendering/values/durations";
import type { RenderContext } from "../../../rendering/values/RenderContext";

/** Whether people may choose another day than the template does. */
export const AtPrintTimeAdjustments = {
  None: "none",
  ReductionsOnly: "reductionsOnly",
  ReductionsAndAdditions: "reductionsAndAdditions",
} as const;
export type AtPrintTimeAdjustments = (typeof AtPrintTimeAdjustments)[keyof typeof AtPrintTimeAdjustments];

/** A day that is counted from today. All times are unix seconds. */
export interface DurationDateFields {
  readonly current: number;
  /** The first and the last day that may be chosen. */
  readonly minDate: number;
  readonly maxDate: number;
  readonly atPrintTimeAdjustments: AtPrintTimeAdjustments;
  /** False if nobody has said how long it keeps. Then `current` is today. */
  readonly isKnown: boolean;
  /** What each label has by itself, by their ids, unless all keep equally long. */
  readonly ofLabels?: Readonly<Record<string, DurationDateFields>>;
}

/** The latest day that can be chosen, in years: nothing in a kitchen keeps longer. */
const MOST_YEARS = 5;

const isAdjustment = (value: unknown): value is AtPrintTimeAdjustments =>
  Object.values(AtPrintTimeAdjustments).some((known) => known === value);

/** The day that the template asks for, and how far people may change it. The duration may be a formula. */
export function getDurationDateInputFields(
  settings: Readonly<Record<string, unknown>>,
  renderContext: RenderContext,
): DurationDateFields {
  const { duration, atPrintTimeAdjustments: allowed } = settings;
  const stored = (typeof duration === "object" ? duration : { value: duration }) as StoredDuration | null;
  const value = renderContext.tryEvaluate(stored?.value);
  const seconds = readSeconds({ value: typeof value === "boolean" ? undefined : value });
  const today = now().startOf("day");
  const day = addSeconds(now(), seconds ?? 0).startOf("day");
  const atPrintTimeAdjustments = isAdjustment(allowed) ? allowed : AtPrintTimeAdjustments.None;
  const canAdd = atPrintTimeAdjustments === AtPrintTimeAdjustments.ReductionsAndAdditions;
  return {
    current: day.unix(),
    minDate: Math.min(today.unix(), day.unix()),
    maxDate: canAdd ? Math.max(today.add(MOST_YEARS, "year").unix(), day.unix()) : day.unix(),
    atPrintTimeAdjustments,
    isKnown: seconds !== undefined,
  };
}

/**
 * One day for all labels of a print. It begins with the last one that any of them has by itself, so that each keeps its own
 * until somebody chooses another day. The strictest template says how far people may change it. Products that keep equally
 * long are like one label.
 */
export function joinDays(ofLabels: Readonly<Record<string, DurationDateFields>>): DurationDateFields {
  const days = Object.values(ofLabels);
  const last = days.reduce((latest, other) => (other.current > latest.current ? other : latest));
  const strictest = Object.values(AtPrintTimeAdjustments).find((one) =>
    days.some((day) => day.atPrintTimeAdjustments === one),
  );
  const areAllKnown = days.every(({ isKnown }) => isKnown);
  const areEqual = areAllKnown && days.every(({ current }) => current === last.current);
  const canAdd = strictest === AtPrintTimeAdjustments.ReductionsAndAdditions && (areEqual || !areAllKnown);
  return {
    ...last,
    maxDate: canAdd ? last.maxDate : last.current,
    atPrintTimeAdjustments: strictest ?? AtPrintTimeAdjustments.None,
    ofLabels: areEqual ? undefined : ofLabels,
  };
}

/**
 * The day on one label. Where products don't keep equally long, it is never later than the label's own. If nobody knows that,
 * the label's template sets the limit.
 */
export function getDayOfLabel(
  { current, ofLabels }: DurationDateFields,
  labelId: string,
  isChosen: boolean,
): number {
  const own = ofLabels?.[labelId];
  if (!own) return current;
  return Math.min(current, isChosen && !own.isKnown ? own.maxDate : own.current);
}

/** Days of the calendar from today, negative for past ones. Changes of the clocks don't matter. */
export const getDaysFromToday = (seconds: number): number =>
  Math.round(fromSeconds(seconds).startOf("day").diff(now().startOf("day"), "day", true));
