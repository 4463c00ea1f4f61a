import { idOf } from "../../app/core/uuid";
import { ItemResult, ListInstance } from "../../app/database/entities";
import type { TableRows } from "../../app/http/syncHttpClient";
import { isToDo } from "../../app/listEngine/assignedWork";
import { isGoneSql } from "../../app/listEngine/isGoneSql";
import { type ListSchedule, listsOn, type PlannedList, schedulesInForce } from "../data/listSchedules";
import type { LocationDatabase } from "../data/locationDatabase";
import { RowChanges } from "../data/rowChanges";
import { type Row, tableOf } from "../data/tables";
import { settleAssignments } from "../sync/assignments";
import { releaseWork } from "../sync/leavers";
import { checklists } from "./content/checklists";
import type { Place } from "./content/places";
import { type Occurrence, writeList } from "./lists";
import { templateIdOf } from "./location";
import { withOutcome } from "./pastLists";
import { findOutdated, takeOverPreviousResults } from "./previousResults";
import { withoutWritten, type Writer } from "./rows";

const DAYS_OF_HISTORY = 3;
/** Days for which a list can be open: a weekly one is there for the week before it is due. */
const LONGEST_LIST = 6;

/** "10:30" on a day, by the clock on the wall. */
export function at(day: Date, time: string): number {
  const [hours = 0, minutes = 0] = time.split(":").map(Number);
  return new Date(day.getFullYear(), day.getMonth(), day.getDate(), hours, minutes).getTime() / 1000;
}

export const addDays = (day: Date, count: number) =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate() + count);

/** Whether people can write in a list now. One that has expired or is still to appear keeps no other one away. */
const IS_OPEN = `coalesce(displayTime, 0) <= ? AND ${isToDo("ListInstance")} AND NOT ${isGoneSql("ListInstance")}`;

/** Checklists that are never due have one open list at any time. */
function missingOpenLists(database: LocationDatabase, place: Place, now: number): readonly Occurrence[] {
  return checklists
    .filter(({ schedule }) => schedule.every === "time it is needed")
    .flatMap((checklist) => {
      const [lists] = database.query(
        `SELECT COUNT(*) AS count, COUNT(*) FILTER (WHERE ${IS_OPEN}) AS open FROM ListInstance WHERE listId = ?`,
        now,
        now,
        templateIdOf(checklist),
      );
      if (!lists || Number(lists.open) > 0) return [];
      const idAt = (number: number) => idOf("list", place.name, checklist.title, number);
      let number = Number(lists.count);
      while (database.find(tableOf(ListInstance), { id: idAt(number) })) number += 1;
      return [{ id: idAt(number), checklist, shows: now, due: null, expires: null }];
    });
}

const checklistWith = new Map(checklists.map((checklist) => [templateIdOf(checklist), checklist]));

/**
 * The lists of today and, for tablets that have no network in the morning, those of tomorrow. On a new day also earlier
 * ones, as far as they were due within the last few days.
 */
function plannedLists(
  schedules: readonly ListSchedule[],
  today: Date,
  isNewDay: boolean,
): readonly PlannedList[] {
  const days = Array.from({ length: isNewDay ? LONGEST_LIST + DAYS_OF_HISTORY + 2 : 2 }, (_, back) =>
    addDays(today, 1 - back),
  ).toReversed();
  const history = at(addDays(today, -DAYS_OF_HISTORY), "00:00");
  return days
    .flatMap((day) => schedules.flatMap((schedule) => listsOn(day, schedule)))
    .filter(({ shows, due }) => (due ?? shows) >= history);
}

/** Compares the time alone, since a list may have been made by an earlier version of its schedule. */
const isThere = (database: LocationDatabase, { schedule, shows }: PlannedList): boolean =>
  database.query(
    "SELECT 1 FROM ListInstance WHERE listId = ? AND displayTime = ? AND createPersonId IS NULL LIMIT 1",
    schedule.listTemplateId,
    shows,
  ).length > 0;

function missingPlannedLists(
  database: LocationDatabase,
  place: Place,
  today: Date,
  isNewDay: boolean,
): readonly Occurrence[] {
  const planned = plannedLists(schedulesInForce(database), today, isNewDay);
  const missing = new Map(
    planned
      .filter((list) => !isThere(database, list))
      .map((list) => [`${list.schedule.listTemplateId} ${list.shows}`, list]),
  );
  return [...missing.values()].flatMap(({ schedule, shows, due, expires }) => {
    const checklist = checklistWith.get(schedule.listTemplateId);
    if (!checklist) return [];
    // Lists of the first schedules get the same ids on every server.
    const id = idOf("list", place.name, checklist.title, due ?? "", ...(schedule.since > 0 ? [shows] : []));
    return [{ id, checklist, shows, due, expires }];
  });
}

/** The items of lists, and of those below them. */
const READ_ITEMS = `SELECT item.id FROM ListInstance list JOIN ItemResult item ON item.listInstanceId = list.id
  WHERE list.rootListInstanceId IN (SELECT value FROM json_each(?))`;

/**
 * Makes the lists of the day that are not there yet, and gives the rows that the location's devices have to hear of. A
 * device that hears of an answer first would take the list for one with a single item. Lists that are there are left to
 * people, however long the server slept: any tablet may have answers to them that it has yet to send. `now` is in seconds.
 */
export function writeLists(
  database: LocationDatabase,
  place: Place,
  now: number,
  isNewDay: boolean,
): readonly TableRows[] {
  const missing = withoutWritten(database, ListInstance.tableName, [
    ...missingPlannedLists(database, place, new Date(now * 1000), isNewDay),
    ...missingOpenLists(database, place, now),
  ]);
  if (missing.length === 0 && findOutdated(database, [], now).length === 0) return [];
  return database.transaction(() => {
    const changes = new RowChanges(database);
    const write: Writer = (entity, values) => changes.insert(tableOf(entity), values as Row);
    for (const occurrence of missing) writeList(write, place, withOutcome(occurrence, now), now);
    const ids = missing.map(({ id }) => id);
    takeOverPreviousResults(changes, ids, now);
    // People may have taken items from whoever has them in the demo, or deleted them.
    const items = database.query(READ_ITEMS, JSON.stringify(ids));
    settleAssignments(changes, [{ table: tableOf(ItemResult), rows: items }]);
    releaseWork(changes);
    return changes.changed();
  });
}
