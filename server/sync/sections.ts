import { ItemResult } from "../../app/database/entities";
import { currentSubListSql } from "../../app/listEngine/counts/itemFacts";
import { type Row, tableOf } from "../data/tables";
import { differs, GIVEN, read } from "./answerColumns";
import type { AnswerVersions, Intake } from "./intake";

// The item of a section names the section's list once that is complete.

const ITEM = tableOf(ItemResult);

const isMarkedNA = (answer: Row): boolean => read(answer, "isMarkedNA") !== null;

const findList = ({ database }: Intake, { resultId = null }: Row): Row | undefined =>
  database.query("SELECT completionTime FROM ListInstance WHERE id = ?", resultId)[0];

/**
 * Whether a section stays as it is. One that is submitted doesn't become "not applicable" any more, and one that somebody
 * has marked so stays that, though all its items were answered on a device that had not heard of it.
 */
export function isSectionSettled(intake: Intake, { current, before, row }: AnswerVersions): boolean {
  if (isMarkedNA(row)) return findList(intake, current)?.completionTime != null;
  return (
    isMarkedNA(current) && differs(GIVEN, current, before) && findList(intake, row)?.completionTime === null
  );
}

/** Completes the item of a section that was submitted while others marked it as not applicable. */
export function completeSection(intake: Intake, listId: string): void {
  const items = intake.database.query(
    `SELECT item.*, list.completionTime AS time, list.submitPersonId FROM ListInstance list
      JOIN ItemResultSubListInstance link ON link.listInstanceId = list.id
      JOIN ItemResult item ON item.id = link.itemResultId AND item.isMarkedNA = 1 AND coalesce(item.swept, 0) = 0
      JOIN ListInstance above ON above.id = item.listInstanceId AND above.completionTime IS NULL
      WHERE list.id = ? AND list.id = ${currentSubListSql("item")}`,
    listId,
  );
  for (const { time = null, submitPersonId: personId = null, ...item } of items)
    intake.update(ITEM, item, { isMarkedNA: 0, resultId: listId, completionTime: time, personId });
}
