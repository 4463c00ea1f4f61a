/*
 * Writes sample plans of when people can work, as weekly availability and as exceptions to it, for
 * a single one of the demo's places. The two tables hold days relative to today and hours of the
 * day; they become times only when writeAvailability gets the current time. It gives both kinds
 * the same shape, and availabilityOf turns each entry of hours into one repeated availability.
 */
import { DAYS_OF_THE_WEEK } from "../../app/core/time/calendar";
import { idOf } from "../../app/core/uuid";
import { enums } from "../../app/graphql/types/enums";
import type { LocationDatabase } from "../data/locationDatabase";
import { writeRecord } from "../data/records";
import type { AvailabilityPlan, Decision, RepeatedAvailability } from "../data/scheduling";
import { locationIdOf, personIdOf } from "./location";
import { startOfDay } from "./schedule";
import { decidedByMaria, undecided } from "./scheduleRequests";

const DAY = 24 * 3600;
const { AVAILABLE, PREFERRED, UNAVAILABLE } = enums.AvailabilityTypeEnum;

/** On days of the week, from an hour to another one; without hours, not at all. */
interface Hours {
  readonly days: readonly (typeof DAYS_OF_THE_WEEK)[number][];
  readonly from?: number;
  /**
   * Belongs with "from", as the length is the difference of the two. It may pass 24 to reach into
   * the next day.
   */
  readonly to?: number;
  readonly isPreferred?: true;
  readonly reason?: string;
}

interface DemoPlan {
  readonly person: string;
  readonly hours: readonly Hours[];
  /** Days from today. */
  readonly begins: number;
  /**
   * A function, because the time of a decision is counted back from a now that the table doesn't
   * know yet.
   */
  readonly decision: (now: number) => Decision;
  /** For an exception: its last day, and every how many weeks it applies. */
  readonly ends?: number;
  readonly everyWeeks?: number;
}

/**
 * The entries at 1 to 5, which are Monday to Friday as long as the list begins with Sunday.
 */
const WEEKDAYS = DAYS_OF_THE_WEEK.slice(1, 6);
const WEEKEND = ["SATURDAY", "SUNDAY"] as const;
/**
 * Decided two days ago, a day after the createTime that the plans get below.
 */
const approved = (now: number) => decidedByMaria("APPROVED", now - 2 * DAY);
const open = () => undecided;

const weeks: readonly DemoPlan[] = [
  {
    person: "Priya Raman",
    hours: [
      { days: WEEKDAYS, from: 6, to: 16 },
      { days: WEEKEND, reason: "Other job" },
    ],
    begins: -400,
    decision: (now) => decidedByMaria("APPROVED", now - 410 * DAY),
  },
  {
    person: "Priya Raman",
    hours: [
      { days: WEEKDAYS, from: 6, to: 14, reason: "School" },
      { days: ["SATURDAY"], from: 9, to: 17, isPreferred: true },
      { days: ["SUNDAY"], reason: "School" },
    ],
    begins: 28,
    decision: open,
  },
  {
    person: "Tom Becker",
    hours: [{ days: DAYS_OF_THE_WEEK, from: 14, to: 26 }],
    begins: -60,
    decision: approved,
  },
  {
    person: "Tom Becker",
    hours: [{ days: WEEKDAYS, from: 8, to: 12 }],
    begins: 14,
    decision: (now) => decidedByMaria("DENIED", now - DAY, "We need you in the evening"),
  },
  {
    person: "Aiko Tanaka",
    hours: [{ days: DAYS_OF_THE_WEEK.slice(2), from: 15, to: 24 }],
    begins: 21,
    decision: open,
  },
];

const exceptions: readonly DemoPlan[] = [
  {
    person: "Tom Becker",
    hours: [{ days: ["FRIDAY"], reason: "Band practice" }],
    begins: -30,
    ends: 60,
    everyWeeks: 2,
    decision: approved,
  },
  {
    person: "Tom Becker",
    hours: [{ days: ["SUNDAY"], from: 10, to: 15, reason: "Family" }],
    begins: 20,
    ends: 90,
    everyWeeks: 3,
    decision: open,
  },
];

/** A day on which somebody can't work at all is stored as the first 59 minutes after midnight. */
function availabilityOf(hours: Hours, id: string, intervalAmount: number): RepeatedAvailability {
  // The default of "to" only serves entries without hours, where it isn't used. From 14 to 26
  // gives a start at 14:00 and (26 - 14) * 60 = 720 minutes, so it ends at 2:00 on the next day.
  const { days, from, to = 0, isPreferred, reason } = hours;
  return {
    id,
    type: from === undefined ? UNAVAILABLE : isPreferred ? PREFERRED : AVAILABLE,
    allDay: false,
    reason: reason ?? null,
    repetition: {
      daysOfTheWeek: days,
      intervalAmount,
      repetitionTimes: [
        {
          id: idOf("time", id),
          startTime: `${from ?? 0}:00`,
          timeToEnd: from === undefined ? 59 : (to - from) * 60,
          timeToEndScale: "MINUTES",
        },
      ],
    },
  };
}

/** When people can work: weeks and exceptions in force, to come, asked for and denied. */
export function writeAvailability(database: LocationDatabase, place: string, now: number): void {
  // For other places it returns before anything is written.
  if (place !== "Harborside Kitchen") return;
  const plans = [
    ...weeks.map((plan) => ["AvailabilityGroup", plan] as const),
    ...exceptions.map((plan) => ["AvailabilityException", plan] as const),
  ];
  // Weekly plans leave out everyWeeks and so repeat with an interval of 1. They have no "ends"
  // either, which becomes an endTime of null.
  for (const [kind, { person, hours, begins, ends, everyWeeks = 1, decision }] of plans) {
    // Kind, person and first day make the key. Two plans of one kind for the same person therefore
    // need different values of "begins".
    const id = idOf(kind, person, begins);
    const time = now - 3 * DAY;
    // The ids of the entries come from the plan's id and their position, and the id of each time
    // from its entry. The update time is that of the decision, or the createTime if the decision
    // carries none.
    writeRecord<AvailabilityPlan>(database, kind, {
      id,
      personId: personIdOf(person),
      locationIds: [locationIdOf(place)],
      ...decision(now),
      startTime: startOfDay(now, begins),
      endTime: ends === undefined ? null : startOfDay(now, ends),
      intervalAmount: everyWeeks,
      availabilities: hours.map((entry, at) => availabilityOf(entry, idOf(id, at), everyWeeks)),
      createTime: time,
      updateTime: decision(now).approvedTime ?? time,
    });
  }
}
