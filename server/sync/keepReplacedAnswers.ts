import { isDeepStrictEqual } from "node:util";
import { type Row, type SyncedTable, tableOf } from "../data/tables";
import { differs, GIVEN, hasValue, isAnswered, only, VALUE } from "./answerColumns";
import { isDerived } from "./answerOrigin";
import { nameItems } from "./answerTables";
import { isChosen, isPhotoItem, readBeside, type RowBeside } from "./besideAnswers";
import { addToHistory, copyToHistory, isInHistory, removeFromHistory } from "./earlierAnswers";
import type { Intake, ReceivedRows } from "./intake";
import { fromStored, readNotesOf, type ReplacedAnswer, writeNotes } from "./replacedNotes";

/**
 * Whether the answer is a temperature that was measured for a process, at another time than the standing one: the food may
 * have been good in time there, and too late here.
 */
const isOfOtherTime = ({ database }: Intake, answer: Row, standing: Row): boolean =>
  answer.resultDouble != null &&
  differs(["completionTime"], answer, standing) &&
  database.query(
    "SELECT 1 FROM ListInstance WHERE id = ? AND workflowInstanceId IS NOT NULL",
    answer.listInstanceId ?? null,
  ).length > 0;

const choicesOf = (beside: readonly RowBeside[]) =>
  new Set(beside.filter(isChosen).map(({ row }) => row.resultId ?? null));

/** Whether an item says something else than the answer that has given way, or lacks one of its photos. */
function isMissing(intake: Intake, { answer, beside, entry }: ReplacedAnswer, item: Row): boolean {
  const chosen = choicesOf(beside.map(fromStored));
  const standing = choicesOf(readBeside(intake, String(item.id), item));
  if (isPhotoItem(intake, item) && !hasValue(answer))
    return [...chosen].some(
      (photo) => !standing.has(photo) && !isInHistory(intake, answer, photo, entry?.id),
    );
  return differs(VALUE, answer, item) || !isDeepStrictEqual(chosen, standing);
}

/** Puts a replaced answer into the history of its item, or takes it out again. */
function settleReplaced(
  intake: Intake,
  table: SyncedTable,
  item: Row,
  replaced: ReplacedAnswer,
): ReplacedAnswer {
  const { answer, entry, deviceId } = replaced;
  if (!isAnswered(answer) || isDerived(intake, answer)) return replaced;
  const isMissed = isMissing(intake, replaced, item);
  if (!isMissed && !isOfOtherTime(intake, answer, item)) {
    // Choices of the standing answer may come after it, and make both equal. If a later answer does, the entry stays.
    if (!entry || differs(GIVEN, entry.standing, item)) return replaced;
    removeFromHistory(intake, entry.id);
    return { ...replaced, entry: undefined };
  }
  const id = entry?.id ?? addToHistory(intake, answer);
  for (const beside of replaced.beside) copyToHistory(intake, fromStored(beside), id);
  const isToTell = isMissed && replaced.isUntold && deviceId !== undefined;
  if (isToTell) intake.noteUntold({ table, itemId: String(item.id), answer }, { deviceId });
  return {
    ...replaced,
    isUntold: replaced.isUntold && !isToTell,
    entry: entry ?? { id, standing: only(item, GIVEN) },
  };
}

/**
 * Makes sure that nothing gets lost between people who have answered an item without having heard of each other: what
 * one of them gave, and has not corrected, is what the item says, or stands in its history.
 */
export function keepReplacedAnswers(intake: Intake, updates: readonly ReceivedRows[]): void {
  for (const notes of readNotesOf(intake, nameItems(updates))) {
    const table = tableOf(notes);
    const item = intake.database.find(table, { id: notes.id });
    if (!item) continue;
    const answers = notes.answers.map((replaced) => settleReplaced(intake, table, item, replaced));
    if (!isDeepStrictEqual(answers, notes.answers)) writeNotes(intake, { ...notes, answers });
  }
}
