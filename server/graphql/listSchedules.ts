/*
 * Reads and changes the schedules by which lists appear. A mutation checks rights, turns its input
 * into a record with `planOf` and hands it to `save`, which stores it and brings the upcoming
 * lists into line. Deleting takes the same path with `isActive` set to false, so the record
 * remains. Answers leave through `given`, which replaces the stored ids with global ones.
 */
import { GraphQLError } from "graphql";
import { toGlobalId } from "../../app/core/globalId";
import { ListInstance, ListTemplate } from "../../app/database/entities";
import { parseGlobalId } from "../../app/graphql/execution/ids";
import { sql } from "../../app/graphql/execution/sql";
import type { CreateListScheduleInput, UpdateListScheduleInput } from "../../app/graphql/schema/inputs";
import { randomId } from "../connection/secrets";
import { isAnsweredSql, type ListSchedule, listsOn, schedulesInForce } from "../data/listSchedules";
import { readRecord, readRecords, writeRecord } from "../data/records";
import type { Row } from "../data/tables";
import { changeRow, requireRow } from "./changes";
import { type Answers, nowIn, type ServerContext } from "./context";
import { requireRight } from "./rights";
import { rowsWhere } from "./rows";

const RECORD = "ListSchedule";

const given = ({ id, displayTimes, ...schedule }: ListSchedule) => ({
  ...schedule,
  id: toGlobalId(RECORD, id),
  displayTimes: displayTimes.map((time) => ({
    ...time,
    id: toGlobalId("ListScheduleDisplayTime", time.id),
    isActive: true,
  })),
});

/**
 * Brings the flat interval of the input into the nested form that is stored and answered. Display
 * times get new ids whenever a schedule is saved, so they can't be followed from one version to
 * the next.
 */
function planOf({
  displayTimes,
  daysToRepeat,
  monthsToRepeat,
}: CreateListScheduleInput | UpdateListScheduleInput) {
  const { daysOfTheWeek, daysOfTheMonth, interval } = daysToRepeat;
  const days = daysOfTheWeek?.days ?? daysOfTheMonth ?? [];
  // Besides a time, a schedule needs at least one day or an interval above 0. A missing interval
  // counts as 0 and is refused if no days are given.
  if (displayTimes.length === 0 || (days.length === 0 && !((interval?.repeatIntervalNumber ?? 0) > 0)))
    throw new GraphQLError("A schedule needs a time and days");
  return {
    displayTimes: displayTimes.map((time) => ({ ...time, id: randomId() })),
    daysToRepeat: {
      daysOfTheWeek,
      daysOfTheMonth,
      interval: interval && {
        repeatInterval: { number: interval.repeatIntervalNumber, unit: interval.repeatIntervalUnit },
        startTimestamp: interval.startTimestamp,
      },
    },
    monthsToRepeat,
  };
}

/** A location may not change schedules that the owner of the template has set. */
function requireOwnSchedules(context: ServerContext, listTemplateId: string): void {
  requireRight(context, ({ isDeviceAdmin }) => isDeviceAdmin);
  const shown = schedulesInForce(context.database());
  // One schedule set by the owner blocks the whole template, also for adding another. A template
  // without schedules passes.
  if (shown.some((schedule) => schedule.listTemplateId === listTemplateId && !schedule.isOwn))
    throw new GraphQLError("UNAUTHORIZED");
}

function requireSchedule(context: ServerContext, globalId: string): ListSchedule {
  const schedule = readRecord<ListSchedule>(context.database(), RECORD, parseGlobalId(globalId) ?? "");
  if (!schedule) throw new GraphQLError("There is no such schedule");
  // Comes after reading the record, because only the record tells which template the schedule
  // belongs to.
  requireOwnSchedules(context, schedule.listTemplateId);
  return schedule;
}

/**
 * Holds no deadline or expiry, so hiding a list leaves those columns as they are.
 */
const NOT_PLANNED: Row = { active: 0 };

/** The values that schedules give to the list that appears at a time, and to its sections. */
function planFor(displayTime: number, listTemplateId: string, schedules: readonly ListSchedule[]): Row {
  // Works out the lists of that day and picks the one that shows at exactly this second. If
  // several schedules meet there, the last one decides.
  const list = schedules
    .filter((schedule) => schedule.listTemplateId === listTemplateId)
    .flatMap((schedule) => listsOn(new Date(displayTime * 1000), schedule))
    .findLast(({ shows }) => shows === displayTime);
  return list ? { active: 1, deadline: list.due, expireTime: list.expires } : NOT_PLANNED;
}

/**
 * Lists are made the day before. Those that nobody has begun follow a change of the schedule, but for columns that
 * somebody has changed in them: a deleted list stays deleted, and one that was given more time keeps it.
 */
function save(context: ServerContext, schedule: ListSchedule): void {
  const database = context.database();
  const now = nowIn(context);
  // Must be read before the record is written, since the comparison below needs the plan that the
  // lists were made by.
  const before = schedulesInForce(database);
  writeRecord(database, RECORD, schedule);
  const after = schedulesInForce(database);
  // Lists that a person made by hand are left out, as no schedule governs them. Hidden lists are
  // included, so that a plan returning to their time can show them again.
  const upcoming = database.query(
    `SELECT list.id, list.displayTime FROM ListInstance list
     WHERE list.listId = ? AND list.displayTime > ? AND list.createPersonId IS NULL
      AND NOT ${isAnsweredSql("list")}`,
    schedule.listTemplateId,
    now,
  );
  for (const { id, displayTime } of upcoming) {
    const was = planFor(Number(displayTime), schedule.listTemplateId, before);
    const is = planFor(Number(displayTime), schedule.listTemplateId, after);
    // The list's own row is among these, so it changes together with its sections.
    const parts = database.query("SELECT * FROM ListInstance WHERE rootListInstanceId = ?", id ?? null);
    for (const list of parts) {
      // A column follows the new plan only while it still holds what the old plan gave it. With a
      // planned deadline of 18:00, a list put off to 23:00 keeps that when the plan says 14:00.
      // Where the old plan had no list, deadline and expiry are not in `was` and are simply taken
      // over.
      const changed = Object.entries(is).filter(
        ([column, value]) => list[column] !== value && (!(column in was) || list[column] === was[column]),
      );
      // Rows that already match are not written, so their `updateTime` stays.
      if (changed.length > 0)
        changeRow(context, ListInstance, list, { ...Object.fromEntries(changed), updateTime: now });
    }
  }
  // Makes the lists that are missing now.
  context.services.database(context.locationId);
}

export const listScheduleAnswers: Answers = {
  ListTemplate: {
    listSchedules: (template, { filter }, context) => {
      requireRight(context, ({ isDeviceAdmin }) => isDeviceAdmin);
      return readRecords<ListSchedule>(context.database(template), RECORD)
        .filter(({ listTemplateId }) => listTemplateId === template.id)
        .filter(({ isActive }) => filter?.isActive == null || isActive === filter.isActive)
        .map(given);
    },
  },
  ListSchedule: {
    location: (schedule, _, context) =>
      schedule.isOwn
        ? rowsWhere(context, "Location", (row) => sql`${row}.id = ${context.locationId}`)[0]
        : null,
  },
  Mutation: {
    createListSchedule(input, context) {
      const { id } = requireRow(context, ListTemplate, "ListTemplate", input.listTemplateId);
      const listTemplateId = String(id);
      // Checked before the input is looked at, so somebody without the right learns nothing about
      // the plan.
      requireOwnSchedules(context, listTemplateId);
      const schedule: ListSchedule = {
        id: randomId(),
        listTemplateId,
        isActive: true,
        isOwn: true,
        ...planOf(input),
        since: nowIn(context),
      };
      save(context, schedule);
      return { listSchedule: given(schedule) };
    },
    updateListSchedule(input, context) {
      const current = requireSchedule(context, input.listScheduleId);
      if (!current.isActive) throw new GraphQLError("The schedule was deleted");
      // The spread keeps the id, the template and `isOwn`, and the new plan replaces the old one
      // entirely.
      const schedule = { ...current, ...planOf(input), since: nowIn(context) };
      save(context, schedule);
      return { listSchedule: given(schedule) };
    },
    /** A schedule that was deleted already is deleted again: the device may have missed the first answer. */
    deleteListSchedule({ id }, context) {
      save(context, { ...requireSchedule(context, id), isActive: false, since: nowIn(context) });
      return { listScheduleId: id };
    },
  },
};
