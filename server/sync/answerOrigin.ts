import { ItemTemplate, ItemType } from "../../app/database/entities";
import { isCarriedMark } from "../../app/listEngine/itemsBelow";
import type { Row } from "../data/tables";
import { differs, GIVEN } from "./answerColumns";
import type { AnswerVersions, Intake } from "./intake";

export const readTemplate = ({ database }: Intake, { itemTemplateId = null }: Row): Row =>
  database.query(`SELECT * FROM ${ItemTemplate.tableName} WHERE id = ?`, itemTemplateId)[0] ?? {};

/**
 * Whether the answer follows from other answers, was filled in by the system or only marks what was left open, so that
 * nobody would miss it.
 */
export const isDerived = (intake: Intake, answer: Row): boolean => {
  const { type, itemTemplateAutoCompleteConditionId } = readTemplate(intake, answer);
  return (
    Boolean(answer.systemRecorded) ||
    isCarriedMark(answer) ||
    type === ItemType.SubList ||
    type === ItemType.Formula ||
    itemTemplateAutoCompleteConditionId != null
  );
};

/** The device from which an answer has come. */
export function findSender(
  { database }: Intake,
  { table, itemId, current }: Pick<AnswerVersions, "table" | "itemId" | "current">,
): string | undefined {
  const senders = database.query(
    "SELECT deviceId, row FROM ReceivedRow WHERE itemId = ? AND tableName = ? ORDER BY startedFrom",
    itemId,
    table.name,
  );
  const sender = senders.find((sent) => !differs(GIVEN, JSON.parse(String(sent.row)) as Row, current));
  return sender && String(sender.deviceId);
}
