import { ANSWER_TO_DELETED } from "../../app/core/constants";
import { isGoneSql } from "../../app/listEngine/counts/listTree";
import type { Row } from "../data/tables";
import { isAnswered } from "./answerColumns";
import { isDerived } from "./earlierAnswers";
import type { GivenAnswer, Intake } from "./intake";

/** The answered list and all above it, and whether a corrected value has taken back the corrective action there. */
const READ_LISTS_ABOVE = `WITH RECURSIVE above(id, isWithdrawn) AS (
    SELECT ?, 0
    UNION SELECT item.listInstanceId, link.ruleActionId IS NOT NULL AND link.active = 0 FROM above
    JOIN ItemResultSubListInstance link ON link.listInstanceId = above.id
    JOIN ItemResult item ON item.id = link.itemResultId)
  SELECT above.isWithdrawn, list.id, ${isGoneSql("list")} AS isGone FROM above
  LEFT JOIN (SELECT id, active, serverDeleted FROM ListInstance
    UNION ALL SELECT id, active, serverDeleted FROM WorkOrderInstance) list ON list.id = above.id`;

/** Whether the device itself has deleted the list. */
const hasDeleted = (intake: Intake, { id }: Row): boolean =>
  ["ListInstance", "WorkOrderInstance"].some((table) => intake.recall(table, String(id))?.row.active === 0);

/** An answer to a list that others have deleted meanwhile is lost. Its person is told. */
export const watchForDeletion = (intake: Intake, given: GivenAnswer): void => {
  const { answer } = given;
  if (!isAnswered(answer) || isDerived(intake, answer)) return;
  // The links to the lists above arrive after the answer, if both are new.
  intake.atEnd(() => {
    const lists = intake.database.query(READ_LISTS_ABOVE, String(answer.listInstanceId));
    if (lists.some(({ isWithdrawn }) => isWithdrawn)) return;
    const gone = lists.filter(({ isGone }) => isGone);
    if (gone.length > 0 && !gone.some((list) => hasDeleted(intake, list)))
      intake.noteUntold(given, { reason: ANSWER_TO_DELETED });
  });
};
