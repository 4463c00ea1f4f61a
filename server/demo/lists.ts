import { idOf } from "../../app/core/uuid";
import {
  ItemResult,
  ItemResultHasItemFlag,
  ItemResultSubListInstance,
  ItemType,
  ListInstance,
  ListInstanceCorrectiveAction,
} from "../../app/database/entities";
import { assignmentIdOf, BAD, flagIdOf } from "./consequences";
import type { DemoChecklist, DemoItem, ItemsOfList } from "./content/checklists";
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
import type { Writer } from "./rows";
import { actionAfter } from "./rules";

const HOUR = 3600;
const MINUTE = 60;
/** A list that is made only so long after it was due has been done: the server slept through its day. */
const DONE_AFTER = 45 * MINUTE;

/** One list to be made from a checklist. Times are unix seconds. */
export interface Occurrence {
  readonly id: string;
  readonly checklist: DemoChecklist;
  readonly shows: number;
  readonly due: number | null;
  readonly expires: number | null;
  /** How the list ended, if it wasn't done on time. */
  readonly ending?: "late" | "missed";
}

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

function progressOf({ id, checklist, shows, due, ending }: Occurrence, now: number): Progress {
  if (ending === "missed") return { isDone: false, answered: 0, until: now };
  // Taken from the id: the same list always gets the same times, while lists differ.
  const minutesOff = 5 + (Number.parseInt(id.slice(0, 6), 16) % 35);
  if (due !== null && due < now - DONE_AFTER) {
    const until = due + (ending === "late" ? minutesOff : -minutesOff) * MINUTE;
    return { isDone: true, answered: countItems(checklist, true), until };
  }
  const isBegun = checklist.isBegun && shows < now - HOUR;
  const answered = isBegun ? Math.floor(countItems(checklist, false) / 3) : 0;
  return { isDone: false, answered, until: now - minutesOff * MINUTE };
}

/** Answers come a minute apart, the last one at the end. */
function countAnswered(answered: number, until: number, due: number | null) {
  const lateCount = due === null ? 0 : Math.min(answered, Math.max(0, Math.ceil((until - due) / MINUTE)));
  return { onTimeCount: answered - lateCount, lateCount };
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
    ...countAnswered(answered, until, due),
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
    if (isAnswered) writeAction(write, item, answers, id);
  });
}

/** The flag beside an answer that called for a list, and this list, which had to be done. */
function writeAction(write: Writer, item: DemoItem, answers: Answers, itemResultId: string): void {
  const action = actionAfter(item);
  if (!action) return;
  const { locationId, until } = answers;
  if (item.ifNo)
    write(ItemResultHasItemFlag, {
      id: idOf("flag of an answer", itemResultId),
      itemResultId,
      itemFlagId: flagIdOf(item.ifNo.flag),
      conditionStatus: BAD,
      locationId,
      active: 1,
      createTime: until,
      updateTime: until,
    });
  const done = { ...answers, isDone: true };
  const id = writeSubList(write, action.list, done, itemResultId, action.ruleActionId);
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
    ...countAnswered(answered, until, deadline),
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
