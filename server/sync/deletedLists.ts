import { ANSWER_TO_DELETED } from "../../app/core/constants";
import { isGoneSql } from "../../app/listEngine/counts/listTree";
import type { Row } from "../data/tables";
import { isAnswered } from "./answerColumns";
import { isDerived } from "./earlierAnswers";
import type { GivenAnswer, Intake } from "./intake";

/** Of the answered list and those above it the topmost that is gone, and whether a corrected value has taken it back. */
const READ_GONE = `WITH RECURSIVE above(id, level) AS (
    SELECT ?, 0
    UNION SELECT item.listInstanceId, above.level + 1 FROM above
    JOIN ItemResultSubListInstance link ON link.listInstanceId = above.id
    JOIN ItemResult item ON item.id = link.itemResultId WHERE above.level < 20)
  SELECT list.id, EXISTS (SELECT 1 FROM ItemResultSubListInstance link
      WHERE link.listInstanceId = list.id AND link.ruleActionId IS NOT NULL AND link.active = 0) AS isWithdrawn
  FROM above JOIN (SELECT id, active, serverDeleted FROM ListInstance
    UNION ALL SELECT id, active, serverDeleted FROM WorkOrderInstance) list ON list.id = above.id
  WHERE ${isGoneSql("list")} ORDER BY above.level DESC LIMIT 1`;

/** Whether the device itself has deleted the list. */
const hasDeleted = (intake: Intake, { id }: Row): boolean =>
  ["ListInstance", "WorkOrderInstance"].some((table) => intake.recall(table, String(id))?.row.active === 0);

/** An answer to a list that others have deleted meanwhile is lost. Its person is told. */
export const watchForDeletion = (intake: Intake, given: GivenAnswer): void => {
  const { answer } = given;
  if (!isAnswered(answer) || isDerived(intake, answer)) return;
  // The links to the lists above arrive after the answer, if both are new.
  intake.atEnd(() => {
    const [gone] = intake.database.query(READ_GONE, String(answer.listInstanceId));
    if (gone && !gone.isWithdrawn && !hasDeleted(intake, gone))
      intake.noteUntold(given, { reason: ANSWER_TO_DELETED });
  });
};
