import { idOf } from "../../app/core/uuid";
import {
  ItemResult,
  ItemResultHasItemFlag,
  ItemResultSubListInstance,
  ItemType,
  ListInstance,
  ListInstanceCorrectiveAction,
} from "../../app/database/entities";
import type { TableRows } from "../../app/http/syncHttpClient";
import { isToDo } from "../../app/listEngine/assignedWork";
import { isGoneSql } from "../../app/listEngine/isGoneSql";
import {
  isAnsweredSql,
  type ListSchedule,
  listsOn,
  type PlannedList,
  schedulesInForce,
} from "../data/listSchedules";
import type { LocationDatabase } from "../data/locationDatabase";
import { RowChanges } from "../data/rowChanges";
import { type Row, tableOf } from "../data/tables";
import { settleAssignments } from "../sync/assignments";
import { releaseWork } from "../sync/leavers";
import { assignmentIdOf, BAD, flagIdOf } from "./consequences";
import { checklists, type DemoChecklist, type DemoItem, type ItemsOfList } from "./content/checklists";
import type { Place } from "./content/places";
import {
  companyId,
  isScored,
  itemIdOf,
  locationIdOf,
  optionIdOf,
  personIdOf,
  templateIdOf,
} from "./location";
import { findOutdated, takeOverPreviousResults } from "./previousResults";
import { withoutWritten, type Writer } from "./rows";
import { afterNoActionIdOf } from "./rules";

const HOUR = 3600;
const MINUTE = 60;
const DAYS_OF_HISTORY = 3;
/** Days for which a list can be open: a weekly one is there for the week before it is due. */
const LONGEST_LIST = 6;
/** The server may have slept through a day. Its people have done every list of it that was due longer ago than this. */
const DONE_AFTER = 45 * MINUTE;
/** Before that, tablets have this long to tell what was done on them meanwhile. They had the lists the day before. */
const TIME_TO_REPORT = 30;

/** One list to be made from a checklist. Times are unix seconds. */
interface Occurrence {
  readonly id: string;
  readonly checklist: DemoChecklist;
  readonly shows: number;
  readonly due: number | null;
  readonly expires: number | null;
}

/** "10:30" on a day, by the clock on the wall. */
export function at(day: Date, time: string): number {
  const [hours = 0, minutes = 0] = time.split(":").map(Number);
  return new Date(day.getFullYear(), day.getMonth(), day.getDate(), hours, minutes).getTime() / 1000;
}

export const addDays = (day: Date, count: number) =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate() + count);

/**
 * Whether an item asks for an answer, and so counts for its list. Items that follow from an answer count once the list
 * is done.
 */
const asks = ({ type, afterNoTo }: DemoItem, isDone: boolean) =>
  !READ_ONLY.includes(type) && (isDone || afterNoTo === undefined);
const countItems = ({ items }: ItemsOfList, isDone: boolean) =>
  items.filter((item) => asks(item, isDone)).length;
const READ_ONLY: readonly number[] = [ItemType.Text, ItemType.Subtitle, ItemType.Formula];

interface Progress {
  readonly isDone: boolean;
  /** How many of the list's items are answered. */
  readonly answered: number;
  /** Time of the last answer. */
  readonly until: number;
}

function progressOf({ id, checklist, shows, due }: Occurrence, now: number): Progress {
  // Taken from the id: the same list always gets the same times, while lists differ.
  const minutesEarly = 5 + (Number.parseInt(id.slice(0, 6), 16) % 35);
  if (due !== null && due < now - DONE_AFTER)
    return { isDone: true, answered: countItems(checklist, true), until: due - minutesEarly * MINUTE };
  const isBegun = checklist.isBegun && shows < now - HOUR;
  const answered = isBegun ? Math.floor(countItems(checklist, false) / 3) : 0;
  return { isDone: false, answered, until: now - minutesEarly * MINUTE };
}

export function writeList(
  write: Writer,
  place: Place,
  occurrence: Occurrence,
  now: number,
  process: Parameters<typeof ListInstance.create>[0] = {},
): void {
  const { id, checklist, shows, due, expires } = occurrence;
  const locationId = locationIdOf(place.name);
  const { isDone, answered, until } = progressOf(occurrence, now);
  const total = countItems(checklist, isDone);
  const people = checklist.doneBy.map(personIdOf);
  const person = people[Number.parseInt(id.slice(-4), 16) % people.length] ?? null;
  const createTime = Math.min(shows, now);

  write(ListInstance, {
    id,
    locationId,
    companyId,
    listId: templateIdOf(checklist),
    displayTime: shows,
    deadline: due,
    expireTime: expires,
    assignedId: checklist.assignedTo ? personIdOf(checklist.assignedTo) : null,
    startTime: answered > 0 ? until - answered * MINUTE : null,
    completionTime: isDone ? until : null,
    submitTime: isDone ? until : null,
    submitPersonId: isDone ? person : null,
    incompleteCount: total - answered,
    onTimeCount: answered,
    lateCount: 0,
    unsweptCount: isDone ? 0 : answered,
    unresolvedNoteCount: 0,
    hideComplete: checklist.submitsItems ? 1 : 0,
    useForScoring: isScored(checklist) ? 1 : 0,
    ...(isDone && scoreOf(checklist)),
    isTopLevel: 1,
    rootListInstanceId: id,
    createTime,
    updateTime: answered > 0 ? until : createTime,
    ...process,
  });

  const times = { createTime, displayTime: shows, deadline: due, expireTime: expires };
  writeAnswers(write, checklist, { listId: id, locationId, person, ...times, answered, until, isDone });
}

interface Answers extends Progress {
  readonly listId: string;
  readonly locationId: string;
  readonly person: string | null;
  readonly createTime: number;
  readonly displayTime: number;
  readonly deadline: number | null;
  readonly expireTime: number | null;
}

/** Adds up the scores of all answers in a finished list. */
function scoreOf(list: ItemsOfList) {
  const scored = list.items.flatMap(({ scores, answer = "" }) => (scores ? [{ scores, answer }] : []));
  const sum = (values: readonly number[]) => values.reduce((total, value) => total + value, 0);
  return isScored(list)
    ? {
        score: sum(scored.map(({ scores, answer }) => scores[answer] ?? 0)),
        maxPossibleScore: sum(scored.map(({ scores }) => Math.max(...Object.values(scores)))),
      }
    : {};
}

function writeAnswers(write: Writer, list: ItemsOfList, answers: Answers): void {
  const { listId, locationId, person, createTime, answered, until, isDone } = answers;
  let position = 0;
  list.items.forEach((item, sortOrder) => {
    const id = idOf("answer", listId, sortOrder);
    const itemTemplateId = itemIdOf(list, sortOrder);
    const isAnswered = asks(item, isDone) && position++ < answered;
    const answerTime = isAnswered ? until - (answered - position) * MINUTE : null;
    const isMarkedNA = item.answer === undefined && !item.subList;
    // The submission marks what was open, with its own time. That is no change by somebody.
    const isSkipped = isDone && isMarkedNA;
    write(ItemResult, {
      id,
      locationId,
      listInstanceId: listId,
      itemTemplateId,
      sortOrder,
      isDisplayed: isDone || item.afterNoTo === undefined ? 1 : 0,
      assignmentId: item.assignedTo ? assignmentIdOf(itemTemplateId) : null,
      swept: isDone && isAnswered ? 1 : 0,
      createTime,
      updateTime: isSkipped ? createTime : (answerTime ?? createTime),
      ...(isAnswered && {
        completionTime: isSkipped ? until : answerTime,
        personId: person,
        saverId: person,
        systemRecorded: 0,
        isMarkedNA: isMarkedNA ? 1 : 0,
        ...answerOf(item, itemTemplateId),
      }),
      // A formula has its result once the other items are answered.
      ...(isDone &&
        item.formula && { completionTime: until, systemRecorded: 1, ...answerOf(item, itemTemplateId) }),
    });
    if (item.subList) writeSubList(write, item.subList, { ...answers, isDone: isAnswered }, id);
    if (item.ifNo && item.answer === 0 && isAnswered) writeAfterNo(write, item.ifNo, answers, id);
  });
}

/** The flag beside the answer, and the list that had to be done. */
function writeAfterNo(
  write: Writer,
  { flag, list }: NonNullable<DemoItem["ifNo"]>,
  answers: Answers,
  itemResultId: string,
): void {
  const { locationId, until } = answers;
  write(ItemResultHasItemFlag, {
    id: idOf("flag of an answer", itemResultId),
    itemResultId,
    itemFlagId: flagIdOf(flag),
    conditionStatus: BAD,
    locationId,
    active: 1,
    createTime: until,
    updateTime: until,
  });
  const done = { ...answers, isDone: true };
  const id = writeSubList(write, list, done, itemResultId, afterNoActionIdOf(list));
  write(ListInstanceCorrectiveAction, { id, itemResultId });
}

/** The list below an item: done with the item, or not begun. Gives its id. */
function writeSubList(
  write: Writer,
  list: ItemsOfList,
  answers: Answers,
  itemResultId: string,
  ruleActionId: string | null = null,
): string {
  const { listId: rootListInstanceId, locationId, person, createTime, until, isDone } = answers;
  const { displayTime, deadline, expireTime } = answers;
  const listId = idOf("list of an item", itemResultId);
  const total = countItems(list, isDone);
  const answered = isDone ? total : 0;
  const times = { createTime, updateTime: isDone ? until : createTime };
  write(ListInstance, {
    id: listId,
    locationId,
    companyId,
    listId: templateIdOf(list),
    displayTime,
    deadline,
    expireTime,
    completionTime: isDone ? until : null,
    submitTime: isDone ? until : null,
    submitPersonId: isDone ? person : null,
    incompleteCount: total - answered,
    onTimeCount: answered,
    lateCount: 0,
    unsweptCount: 0,
    unresolvedNoteCount: 0,
    hideComplete: 0,
    useForScoring: 0,
    isTopLevel: 0,
    rootListInstanceId,
    ...times,
  });
  write(ItemResultSubListInstance, {
    id: idOf("link to a list", itemResultId),
    itemResultId,
    listInstanceId: listId,
    ruleActionId,
    locationId,
    ...times,
  });
  writeAnswers(write, list, { ...answers, listId, answered });
  return listId;
}

function answerOf({ type, answer, options }: DemoItem, itemTemplateId: string) {
  if (typeof answer === "number") return { resultDouble: answer };
  if (answer === undefined) return {};
  if (type === ItemType.Employee) return { resultId: personIdOf(answer) };
  return options ? { resultId: optionIdOf(itemTemplateId, answer) } : { resultText: answer };
}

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

/** Unix seconds. */
interface Sleep {
  readonly from: number;
  readonly until: number;
}

const MADE_HERE = "createPersonId IS NULL AND workflowInstanceId IS NULL AND isTopLevel = 1";

/** When the latest day begins that has lists. They were made the day before, so the server has not seen this day yet. */
function findUnseenDay(database: LocationDatabase): number {
  const [latest] = database.query(`SELECT max(displayTime) AS time FROM ListInstance WHERE ${MADE_HERE}`);
  return at(new Date(Number(latest?.time) * 1000), "00:00");
}

const READ_SLEPT_THROUGH = `SELECT id, listId, displayTime AS shows, deadline AS due, expireTime AS expires
  FROM ListInstance list WHERE displayTime >= ? AND deadline < ? AND completionTime IS NULL AND ${MADE_HERE}
    AND NOT ${isGoneSql("list")} AND NOT ${isAnsweredSql("list")}`;

const findSleptThrough = (database: LocationDatabase, { from, until }: Sleep): readonly Occurrence[] =>
  database.query(READ_SLEPT_THROUGH, from, until - DONE_AFTER).flatMap(({ listId, ...list }) => {
    const checklist = checklistWith.get(String(listId));
    return checklist ? [{ ...(list as unknown as Occurrence), checklist }] : [];
  });

/** The items of lists, and of those below them. */
const READ_ITEMS = `SELECT item.id FROM ListInstance list JOIN ItemResult item ON item.listInstanceId = list.id
  WHERE list.rootListInstanceId IN (SELECT value FROM json_each(?))`;

/**
 * Keeps the lists of the day: gives a function that makes those that are not there yet, and gives the rows that the
 * location's devices have to hear of. A device that hears of an answer first would take the list for one with a single
 * item. `now` is in seconds.
 */
export function keepLists(
  database: LocationDatabase,
  place: Place,
): (now: number, isNewDay: boolean) => readonly TableRows[] {
  let sleep: Sleep | null = null;
  return (now, isNewDay) => {
    if (isNewDay) sleep = { from: findUnseenDay(database), until: now };
    const over = sleep && now >= sleep.until + TIME_TO_REPORT ? sleep : null;
    if (over) sleep = null;
    const wanted = [
      ...withoutWritten(database, ListInstance.tableName, [
        ...missingPlannedLists(database, place, new Date(now * 1000), isNewDay),
        ...missingOpenLists(database, place, now),
      ]),
      ...(over ? findSleptThrough(database, over) : []),
    ];
    if (wanted.length === 0 && findOutdated(database, [], now).length === 0) return [];
    return database.transaction(() => {
      const changes = new RowChanges(database);
      const write: Writer = (entity, values) => {
        const [table, row] = [tableOf(entity), values as Row];
        const current = database.find(table, row);
        if (current) changes.update(table, current, row);
        else changes.insert(table, row);
      };
      for (const occurrence of wanted) writeList(write, place, occurrence, now);
      const ids = wanted.map(({ id }) => id);
      takeOverPreviousResults(changes, ids, now);
      // People may have taken items from whoever has them in the demo, or deleted them.
      const items = database.query(READ_ITEMS, JSON.stringify(ids));
      settleAssignments(changes, [{ table: tableOf(ItemResult), rows: items }]);
      releaseWork(changes);
      return changes.changed();
    });
  };
}
