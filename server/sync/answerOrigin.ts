import { ItemTemplate, ItemType } from "../../app/database/entities";
import type { Row } from "../data/tables";
import { differs, GIVEN } from "./answerColumns";
import type { AnswerVersions, Intake } from "./intake";

export const readTemplate = ({ database }: Intake, { itemTemplateId = null }: Row): Row =>
  database.query(`SELECT * FROM ${ItemTemplate.tableName} WHERE id = ?`, itemTemplateId)[0] ?? {};

/** Whether the answer follows from other answers or was filled in by the system, so that nobody would miss it. */
export const isDerived = (intake: Intake, answer: Row): boolean => {
  const { type, itemTemplateAutoCompleteConditionId } = readTemplate(intake, answer);
  return (
    Boolean(answer.systemRecorded) ||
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
