import { getComparator } from "../../../core/records/comparator";
import { isDeepEqual } from "../../../core/records/isDeepEqual";
import { inZone, nowInSeconds } from "../../../core/time";
import { MONTHS } from "../../../core/time/calendar";
import type { Interval } from "../../../core/time/intervals";
import type {
  CreateListScheduleInput,
  ListScheduleDisplayTimeInput,
} from "./__generated__/ListTemplateScheduleContainer_create_online_Mutation.graphql";
import type { UpdateListScheduleInput } from "./__generated__/ListTemplateScheduleContainer_update_online_Mutation.graphql";
import { getDaysToRepeatData, keepDaysToRepeat, readRepeatOption, type RepeatOption } from "./repeat";
import {
  type DisplayTime,
  getCountDownTime,
  getFormattedCountDownTime,
  type ListSchedule,
  type TimeOfDay,
} from "./schedule";

/** One time of a schedule as the form has it. Countdowns begin at the display time; null means never. */
export interface SchedulePlan {
  readonly displayTime: TimeOfDay;
  readonly repeatOption: RepeatOption;
  readonly dueTime: Interval | null;
  readonly expiryTime: Interval | null;
}

/** One time of a schedule, and the whole schedule, which may have other active times. */
export interface OpenedSchedule {
  readonly displayTime: DisplayTime | undefined;
  readonly listSchedule: ListSchedule;
}

export const readPlan = ({ displayTime, listSchedule }: OpenedSchedule): SchedulePlan => ({
  displayTime: { hour: displayTime?.hour ?? 0, minute: displayTime?.minute ?? 0 },
  repeatOption: readRepeatOption(listSchedule.daysToRepeat),
  dueTime: getFormattedCountDownTime(displayTime?.timeToComplete),
  expiryTime: getFormattedCountDownTime(displayTime?.timeToExpire),
});

/** The values of a new schedule: the next full hour at the location, every day. */
export const getEmptyPlan = (timezone: string | null): SchedulePlan => ({
  displayTime: { hour: inZone(nowInSeconds(), timezone).add(1, "hour").hour(), minute: 0 },
  repeatOption: { type: "Daily" },
  dueTime: null,
  expiryTime: null,
});

/** The schedule in which a time stands now, and the schedule's other times, which stay when this one changes. */
export interface Place {
  readonly schedule: ListSchedule;
  readonly others: readonly DisplayTime[];
}

const findIn = (schedule: ListSchedule, plan: SchedulePlan): readonly Place[] => {
  const { displayTimes } = schedule;
  const times = displayTimes.length > 0 ? displayTimes : [undefined];
  const found = times.findIndex((displayTime) =>
    isDeepEqual(readPlan({ displayTime, listSchedule: schedule }), plan),
  );
  if (found === -1) return [];
  return [{ schedule, others: displayTimes.filter(({ isActive }, at) => isActive && at !== found) }];
};

/**
 * Finds the opened time in the server's present schedules. It may look as it was when it was opened, or as an
 * unanswered try of this device has `sent` it. Otherwise somebody else has changed it, and this finds nothing.
 */
export const findOpened = (
  schedules: readonly ListSchedule[],
  opened: OpenedSchedule,
  sent: readonly (SchedulePlan | null)[],
): Place | undefined =>
  [
    ...schedules
      .filter(({ id }) => id === opened.listSchedule.id)
      .flatMap((schedule) => findIn(schedule, readPlan(opened))),
    ...sent
      .toReversed()
      .flatMap((plan) => (plan ? schedules.flatMap((schedule) => findIn(schedule, plan)) : [])),
  ][0];

const writeTime = ({ displayTime, dueTime, expiryTime }: SchedulePlan): ListScheduleDisplayTimeInput => ({
  ...displayTime,
  timeToComplete: getCountDownTime(dueTime),
  timeToExpire: getCountDownTime(expiryTime),
});
const keepTime = ({ hour, minute, timeToComplete, timeToExpire }: DisplayTime) => ({
  hour,
  minute,
  timeToComplete,
  timeToExpire,
});

type Written<Input> = Omit<Input, "mode" | "clientMutationId">;
type NewSchedule = Omit<Written<CreateListScheduleInput>, "listTemplateId">;

export const writeNew = (
  plan: SchedulePlan,
  timezone: string | null,
  monthsToRepeat: ListSchedule["monthsToRepeat"] = MONTHS,
): NewSchedule => ({
  displayTimes: [writeTime(plan)],
  daysToRepeat: getDaysToRepeatData(plan.repeatOption, plan.displayTime, timezone),
  monthsToRepeat,
});

interface Replacement {
  readonly changed: Written<UpdateListScheduleInput>;
  /** A new schedule for the time, when it gets other days than the schedule's other times. */
  readonly separated?: NewSchedule;
}

/** What to write to replace a time, or to delete it when `plan` is null. Null when no time is left in its schedule. */
export const replaceTime = (
  { schedule, others }: Place,
  plan: SchedulePlan | null,
  timezone: string | null,
): Replacement | null => {
  const { id, monthsToRepeat } = schedule;
  const hasSameDays = isDeepEqual(plan?.repeatOption, readRepeatOption(schedule.daysToRepeat));
  const separated = plan && !hasSameDays ? writeNew(plan, timezone, monthsToRepeat) : undefined;
  if (separated && others.length === 0) return { changed: { listScheduleId: id, ...separated } };

  const displayTimes = [...others.map(keepTime), ...(plan && hasSameDays ? [writeTime(plan)] : [])].toSorted(
    getComparator(({ hour, minute }) => hour * 60 + minute),
  );
  const [first] = displayTimes;
  if (!first) return null;
  const daysToRepeat = keepDaysToRepeat(schedule.daysToRepeat, first, timezone);
  return { changed: { listScheduleId: id, displayTimes, daysToRepeat, monthsToRepeat }, separated };
};
