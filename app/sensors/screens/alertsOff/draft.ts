import { buildDayTimeRange } from "../../../components/time/timeOptions";
import { fromSeconds, now, nowInSeconds, ONE_HOUR_IN_SECONDS } from "../../../core/time";
import { t } from "../../../core/translator";
import { formatDateAndTime } from "./schedules";

type RepeatOption = "does_not_repeat" | "every_day" | "specific_days";

/** All days of the week, from Monday on. */
export const WEEK = ["MONDAY", "TUESDAY", "WEDNESDAY", "THURSDAY", "FRIDAY", "SATURDAY", "SUNDAY"] as const;
export type Weekday = (typeof WEEK)[number];

export interface Repetition {
  readonly option: RepeatOption;
  /** The days of "specific_days", in the order in which they were chosen. */
  readonly days: readonly Weekday[];
}

export type AlertType = "TEMPERATURE" | "HUMIDITY" | "DISCONNECT";

/** What somebody has entered so far to turn alerts off. */
export interface Draft {
  readonly sensorIds: readonly string[];
  readonly repetition: Repetition;
  /** Unix seconds. For repeated times only the time of day counts. */
  readonly start: number;
  readonly end: number;
  readonly alertTypes: readonly AlertType[];
  readonly reason: string;
}

export const startDraft = (sensorIds: readonly string[]): Draft => {
  const start = now().startOf("minute").unix();
  return {
    sensorIds,
    repetition: { option: "does_not_repeat", days: [] },
    start,
    end: start + ONE_HOUR_IN_SECONDS,
    alertTypes: ["TEMPERATURE", "HUMIDITY"],
    reason: "",
  };
};

export const checkRepeats = ({ repetition }: Draft): boolean => repetition.option !== "does_not_repeat";

/** The time of day in the form of the server: "HH:mm:ss". */
export const getTimeOfDay = (time: number): string => fromSeconds(time).format("HH:mm:ss");

/** The start and the end as texts for people. */
export const getTimeTexts = (draft: Draft): readonly [start: string, end: string] => {
  const { start, end } = draft;
  if (!checkRepeats(draft)) return [formatDateAndTime(start), formatDateAndTime(end)];
  const [startText, endText] = [start, end].map((time) => fromSeconds(time).format("h:mm A")) as [
    string,
    string,
  ];
  const isNextDay = getTimeOfDay(end) < getTimeOfDay(start);
  return [startText, isNextDay ? t("%{time} on the next day", { time: endText }) : endText];
};

/** Moves the start. An end that would come first moves along, so that alerts are off for as long as before. */
export const moveStart = (draft: Draft, start: number): Draft => {
  const isOvertaken = !checkRepeats(draft) && draft.end <= start;
  const length = Math.max(draft.end - draft.start, ONE_HOUR_IN_SECONDS);
  return { ...draft, start, end: isOvertaken ? start + length : draft.end };
};

/** Repeated times can only be chosen by the quarter hour, so both are rounded. */
export const changeRepetition = (draft: Draft, repetition: Repetition): Draft => {
  const changed = { ...draft, repetition };
  if (!checkRepeats(changed)) return changed;
  const round = (time: number) => buildDayTimeRange(time).selectedTimestamp;
  return { ...changed, start: round(draft.start), end: round(draft.end) };
};

/** Reasons why the draft can't be saved, without fields that are still empty. */
export const findFaults = (draft: Draft): { readonly sensors?: string; readonly end?: string } => {
  const { sensorIds, start, end } = draft;
  if (checkRepeats(draft))
    return {
      sensors: sensorIds.length > 1 ? t("What repeats is for one sensor. Please choose one.") : undefined,
      end: getTimeOfDay(start) === getTimeOfDay(end) ? t("It ends when it starts.") : undefined,
    };
  if (end <= start) return { end: t("It ends before it starts.") };
  return { end: end <= nowInSeconds() ? t("This time has passed.") : undefined };
};

export const checkCanBeSaved = (draft: Draft): boolean => {
  const { sensors, end } = findFaults(draft);
  const hasTypes = checkRepeats(draft) || draft.alertTypes.length > 0;
  return draft.sensorIds.length > 0 && hasTypes && !sensors && !end;
};
