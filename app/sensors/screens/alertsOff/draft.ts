import { buildDayTimeRange } from "../../../components/time/timeOptions";
import { fromSeconds, now, nowInSeconds, ONE_HOUR_IN_SECONDS } from "../../../core/time";
import { t } from "../../../core/translator";
import { formatDateAndTime } from "./schedules";

type RepeatOption = "does_not_repeat" | "every_day" | "specific_days";

/** From Monday on. */
export const WEEK = ["MONDAY", "TUESDAY", "WEDNESDAY", "THURSDAY", "FRIDAY", "SATURDAY", "SUNDAY"] as const;
export type Weekday = (typeof WEEK)[number];

export interface Repetition {
  readonly option: RepeatOption;
  /** Of "specific_days", in the order in which they were chosen. */
  readonly days: readonly Weekday[];
}

export type AlertType = "TEMPERATURE" | "HUMIDITY" | "DISCONNECT";

/** When alerts are to be off, as far as somebody has entered it. */
export interface Draft {
  readonly sensorIds: readonly string[];
  readonly repetition: Repetition;
  /** Unix seconds. Where it repeats, only their times of day count. */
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

/** "HH:mm:ss", as the server keeps it. */
export const getTimeOfDay = (time: number): string => fromSeconds(time).format("HH:mm:ss");

/** As people read the start and the end. */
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

/** An end that would come first goes along, so that alerts are off for as long as before. */
export const moveStart = (draft: Draft, start: number): Draft => {
  const isOvertaken = !checkRepeats(draft) && draft.end <= start;
  const length = Math.max(draft.end - draft.start, ONE_HOUR_IN_SECONDS);
  return { ...draft, start, end: isOvertaken ? start + length : draft.end };
};

/** Times that repeat are chosen by the quarter hour. */
export const changeRepetition = (draft: Draft, repetition: Repetition): Draft => {
  const changed = { ...draft, repetition };
  if (!checkRepeats(changed)) return changed;
  const round = (time: number) => buildDayTimeRange(time).selectedTimestamp;
  return { ...changed, start: round(draft.start), end: round(draft.end) };
};

/** What keeps it from being saved, beside what is still to be chosen. */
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
