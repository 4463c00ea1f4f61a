/*
 * Seeds the list schedules of a location from the demo checklists. planOf translates a checklist's
 * rhythm into weekdays and display times, and writeListSchedules stores one active record for each
 * checklist that gets a plan. The ids derive from the checklist's title, and those of the display
 * times from the schedule's id and their position.
 */
import { DAYS_OF_THE_WEEK, WEEKS_IN_MONTH } from "../../app/core/time/calendar";
import { idOf } from "../../app/core/uuid";
import { enums } from "../../app/graphql/types/enums";
import type { DisplayTime, ListSchedule } from "../data/listSchedules";
import type { LocationDatabase } from "../data/locationDatabase";
import { readRecords, writeRecord } from "../data/records";
import { checklists, type Schedule } from "./content/checklists";
import { templateIdOf } from "./location";

const HOURS_TO_EXPIRE = 12;
/** Hour at which a weekly list appears. */
const WEEK_START_HOUR = 4;

/**
 * Both spans count from the moment the list appears: with 4 hours to complete, it expires after
 * 16.
 */
const displayTime = (hour: number, minute: number, hoursToComplete: number): DisplayTime => ({
  hour,
  minute,
  timeToComplete: { time: hoursToComplete, unit: "HOUR" },
  timeToExpire: { time: hoursToComplete + HOURS_TO_EXPIRE, unit: "HOUR" },
});

const readTime = (time: string): readonly [hour: number, minute: number] => {
  const [hour = 0, minute = 0] = time.split(":").map(Number);
  return [hour, minute];
};

/** Weekly lists come from the company, which the location cannot change. */
function planOf(schedule: Schedule) {
  if (schedule.every === "day")
    return {
      isOwn: true,
      days: DAYS_OF_THE_WEEK,
      times: schedule.due.map(readTime).map(([hour, minute]) => {
        // Due at "14:30" with hoursBefore 3, the list appears at 11:30. The subtraction doesn't
        // wrap at midnight, so hoursBefore must not exceed the due hour.
        const { hoursBefore } = schedule;
        return displayTime(hour - hoursBefore, minute, hoursBefore);
      }),
    };
  if (schedule.every === "week") {
    const [hour] = readTime(schedule.due);
    // The list appears the day after the one it is due on and stays for the rest of the week. For
    // on = 0 and due "22:00" it appears on day 1 at 4:00 and has 144 + 22 - 4 = 162 hours, which
    // end at 22:00 on the next day 0. The modulo takes day 6 to day 0.
    return {
      isOwn: false,
      days: DAYS_OF_THE_WEEK.filter((_, day) => day === (schedule.on + 1) % 7),
      times: [displayTime(WEEK_START_HOUR, 0, 6 * 24 + hour - WEEK_START_HOUR)],
    };
  }
  return null;
}

/** The schedules that a location begins with. */
export function writeListSchedules(database: LocationDatabase): void {
  // A single existing record is enough to skip the seeding, so later changes to schedules survive
  // a restart.
  if (readRecords(database, "ListSchedule").length > 0) return;
  for (const checklist of checklists) {
    const plan = planOf(checklist.schedule);
    if (!plan) continue;
    const id = idOf("list schedule", checklist.title);
    writeRecord<ListSchedule>(database, "ListSchedule", {
      id,
      listTemplateId: templateIdOf(checklist),
      isActive: true,
      isOwn: plan.isOwn,
      displayTimes: plan.times.map((time, at) => ({ id: idOf("display time", id, at), ...time })),
      daysToRepeat: { daysOfTheWeek: { days: plan.days, weeksInMonth: WEEKS_IN_MONTH } },
      monthsToRepeat: Object.values(enums.MonthEnum),
      since: 0,
    });
  }
}
