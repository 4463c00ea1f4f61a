import { GraphQLError } from "graphql";
import { toGlobalId } from "../../app/core/globalId";
import {
  ItemResult,
  ItemResultSubListInstance,
  ListInstance,
  ListTemplate,
} from "../../app/database/entities";
import { parseGlobalId } from "../../app/graphql/execution/ids";
import { sql } from "../../app/graphql/execution/sql";
import { randomId } from "../connection/secrets";
import { type DisplayTime, type ListSchedule, listsOn, schedulesInForce } from "../data/listSchedules";
import { readRecord, readRecords, writeRecord } from "../data/records";
import { announcementOf, CHANGE_TIME, type Row, tableOf } from "../data/tables";
import { requireRow } from "./changes";
import { type Answers, type LocatedRow, nowIn, type ServerContext } from "./context";
import { requireDeviceAdmin } from "./rights";
import { rowsWhere } from "./rows";

const RECORD = "ListSchedule";

interface ScheduleInput extends Pick<ListSchedule, "monthsToRepeat"> {
  readonly displayTimes: readonly DisplayTime[];
  readonly daysToRepeat: Pick<ListSchedule["daysToRepeat"], "daysOfTheWeek" | "daysOfTheMonth"> & {
    readonly interval?: {
      readonly repeatIntervalNumber: number;
      readonly repeatIntervalUnit: string;
      readonly startTimestamp: number;
    } | null;
  };
}
type Mutation<Input> = (_: LocatedRow, args: { readonly input: Input }, context: ServerContext) => unknown;

const given = ({ id, displayTimes, ...schedule }: ListSchedule) => ({
  ...schedule,
  id: toGlobalId(RECORD, id),
  displayTimes: displayTimes.map((time) => ({
    ...time,
    id: toGlobalId("ListScheduleDisplayTime", time.id),
    isActive: true,
  })),
});

function planOf({ displayTimes, daysToRepeat, monthsToRepeat }: ScheduleInput) {
  const { daysOfTheWeek, daysOfTheMonth, interval } = daysToRepeat;
  const days = daysOfTheWeek?.days ?? daysOfTheMonth ?? [];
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

/** What the owner of a template has set is not for a location to change. */
async function requireOwnSchedules(context: ServerContext, listTemplateId: string): Promise<void> {
  await requireDeviceAdmin(context);
  const shown = schedulesInForce(context.database());
  if (shown.some((schedule) => schedule.listTemplateId === listTemplateId && !schedule.isOwn))
    throw new GraphQLError("UNAUTHORIZED");
}

async function requireSchedule(context: ServerContext, globalId: string): Promise<ListSchedule> {
  const schedule = readRecord<ListSchedule>(context.database(), RECORD, parseGlobalId(globalId) ?? "");
  if (!schedule) throw new GraphQLError("There is no such schedule");
  await requireOwnSchedules(context, schedule.listTemplateId);
  return schedule;
}

/** The lists of today are there from the morning on. Those that nobody has begun follow the change. */
function save(context: ServerContext, schedule: ListSchedule): void {
  const { locationId, services } = context;
  const database = context.database();
  const before = database.clock.read();
  const now = nowIn(context);
  writeRecord(database, RECORD, schedule);
  const planned = new Map(
    schedulesInForce(database)
      .filter(({ listTemplateId }) => listTemplateId === schedule.listTemplateId)
      .flatMap((other) => listsOn(new Date(now * 1000), other))
      .map(({ shows, due, expires }) => [shows, { active: 1, deadline: due, expireTime: expires }]),
  );
  const upcoming = database.query(
    `SELECT list.id, list.displayTime FROM ListInstance list
     WHERE list.listId = ? AND list.displayTime > ? AND list.createPersonId IS NULL
      AND NOT EXISTS (SELECT 1 FROM ListInstance part JOIN ItemResult item ON item.listInstanceId = part.id
        WHERE part.rootListInstanceId = list.id AND item.completionTime IS NOT NULL)`,
    schedule.listTemplateId,
    now,
  );
  for (const { id, displayTime } of upcoming) {
    const changes: Row = planned.get(Number(displayTime)) ?? { active: 0 };
    // The list itself and its sections.
    for (const list of database.query("SELECT * FROM ListInstance WHERE rootListInstanceId = ?", id ?? null))
      if (Object.entries(changes).some(([column, value]) => list[column] !== value))
        database.update(
          tableOf(ListInstance),
          list,
          { ...changes, updateTime: now },
          database.clock.change(),
        );
  }
  // Makes the lists that are missing now.
  services.database(locationId);
  const changed = [ListInstance, ItemResult, ItemResultSubListInstance].map(tableOf).map((table) => {
    const rows = database.query(`SELECT * FROM ${table.name} WHERE ${CHANGE_TIME} > ?`, before);
    return announcementOf(table, rows);
  });
  services.pushRows(
    locationId,
    changed.filter(({ rows }) => rows.length > 0),
  );
}

const createListSchedule: Mutation<ScheduleInput & { readonly listTemplateId: string }> = async (
  _,
  { input },
  context,
) => {
  const { id } = requireRow(context, ListTemplate, "ListTemplate", input.listTemplateId);
  const listTemplateId = String(id);
  await requireOwnSchedules(context, listTemplateId);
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
};

const updateListSchedule: Mutation<ScheduleInput & { readonly listScheduleId: string }> = async (
  _,
  { input },
  context,
) => {
  const current = await requireSchedule(context, input.listScheduleId);
  if (!current.isActive) throw new GraphQLError("The schedule was deleted");
  const schedule = { ...current, ...planOf(input), since: nowIn(context) };
  save(context, schedule);
  return { listSchedule: given(schedule) };
};

/** Whoever has not heard that it worked may ask again. */
const deleteListSchedule: Mutation<{ readonly id: string }> = async (_, { input }, context) => {
  const schedule = await requireSchedule(context, input.id);
  save(context, { ...schedule, isActive: false, since: nowIn(context) });
  return { listScheduleId: input.id };
};

export const listScheduleAnswers: Answers = {
  ListTemplate: {
    listSchedules: async (
      template,
      { filter }: { readonly filter?: { readonly isActive?: boolean | null } | null },
      context,
    ) => {
      await requireDeviceAdmin(context);
      return readRecords<ListSchedule>(context.database(template), RECORD)
        .filter(({ listTemplateId }) => listTemplateId === template.id)
        .filter(({ isActive }) => filter?.isActive == null || isActive === filter.isActive)
        .map(given);
    },
  },
  ListSchedule: {
    location: async (schedule, _, context) => {
      if (!schedule.isOwn) return null;
      const [location] = await rowsWhere(
        context,
        "Location",
        (row) => sql`${row}.id = ${context.locationId}`,
      );
      return location;
    },
  },
  Mutation: { createListSchedule, updateListSchedule, deleteListSchedule },
};
