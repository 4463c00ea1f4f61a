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
  const seconds = readSeconds({ value: typeof value === "boolean" ? undefined : value }) ?? 0;
  const today = now().startOf("day");
  const day = addSeconds(now(), seconds).startOf("day");
  const atPrintTimeAdjustments = isAdjustment(allowed) ? allowed : AtPrintTimeAdjustments.None;
  const canAdd = atPrintTimeAdjustments === AtPrintTimeAdjustments.ReductionsAndAdditions;
  return {
    current: day.unix(),
    minDate: Math.min(today.unix(), day.unix()),
    maxDate: canAdd ? Math.max(today.add(MOST_YEARS, "year").unix(), day.unix()) : day.unix(),
    atPrintTimeAdjustments,
  };
}

/** Days of the calendar from today, negative for past ones. Changes of the clocks don't matter. */
export const getDaysFromToday = (seconds: number): number =>
  Math.round(fromSeconds(seconds).startOf("day").diff(now().startOf("day"), "day", true));
