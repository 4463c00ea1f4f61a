import { ANSWER_TO_DELETED } from "../../app/core/constants";
import { ItemResult, ListInstance } from "../../app/database/entities";
import type { RefusedRecord } from "../../app/http/syncHttpClient";
import { isBegunSql } from "../../app/listEngine/correctiveActions/raisedLists";
import { JOIN_LIST_BELOW } from "../../app/listEngine/counts/listTree";
import { isGoneSql } from "../../app/listEngine/isGoneSql";
import { CHANGE_TIME, type Row, type SyncedTable, tableOf, type Value } from "../data/tables";
import { isAnswered } from "./answerColumns";
import { findSender, isDerived } from "./answerOrigin";
import type { GivenAnswer, Intake } from "./intake";

/** Tables of lists, each with the table of their answers. */
const ANSWERS: Readonly<Record<string, string | undefined>> = {
  ListInstance: "ItemResult",
  WorkOrderInstance: "WorkOrderInstanceProperty",
};

/** SQL: whether the item of a withdrawn corrective action has another one, in which people have worked as well. */
const isReplacedSql = (link: string) => `EXISTS (SELECT 1 FROM ItemResultSubListInstance other
  JOIN ListInstance shown ON shown.id = other.listInstanceId AND shown.active = 1
  WHERE other.itemResultId = ${link}.itemResultId AND other.ruleActionId = ${link}.ruleActionId AND other.active = 1
    AND (shown.completionTime IS NOT NULL OR ${isBegunSql("shown")}))`;

/**
 * Of a list and those above it the topmost that is gone. A required corrective action that a corrected value has taken
 * back returns when somebody has begun it, as long as the list above is open and no other one has taken its place.
 */
const READ_GONE = `WITH RECURSIVE above(id, level) AS (
    SELECT ?, 0
    UNION SELECT item.listInstanceId, above.level + 1 FROM above
    JOIN ItemResultSubListInstance link ON link.listInstanceId = above.id ${JOIN_LIST_BELOW}
    JOIN ItemResult item ON item.id = link.itemResultId WHERE above.level < 20)
  SELECT above.id, EXISTS (SELECT 1 FROM ItemResultSubListInstance link
      JOIN RuleAction action ON action.id = link.ruleActionId AND action.required = 1
      JOIN ItemResult item ON item.id = link.itemResultId
      JOIN ListInstance parent ON parent.id = item.listInstanceId AND parent.completionTime IS NULL
      WHERE link.listInstanceId = above.id AND link.active = 0 AND NOT ${isReplacedSql("link")}) AS comesBack
  FROM above LEFT JOIN ListInstance list ON list.id = above.id
  LEFT JOIN WorkOrderInstance workOrder ON workOrder.id = above.id
  WHERE ${isGoneSql("list")} OR ${isGoneSql("workOrder")} ORDER BY above.level DESC LIMIT 1`;

function findGone({ database }: Intake, listId: string): Row | undefined {
  const [gone] = database.query(READ_GONE, listId);
  return gone?.comesBack ? undefined : gone;
}

const ITEM = tableOf(ItemResult);
const LIST = tableOf(ListInstance);

/** A note that the server keeps for each device that has deleted a list, with what it deleted. */
const DELETION = "Deletion";

/** Whether the list was gone when this device deleted it or took it back. */
export const wasGoneBefore = (intake: Intake, listId: string): boolean =>
  intake.recall(DELETION, listId)?.row.active === 0;

/** The device that has sent the value with which a corrective action was taken back, and what it knew. */
function findCorrection(intake: Intake, actionId: string) {
  const [current] = intake.database.query(
    `SELECT item.* FROM ItemResultSubListInstance link JOIN ItemResult item ON item.id = link.itemResultId
      WHERE link.listInstanceId = ? AND link.ruleActionId IS NOT NULL AND link.active = 0`,
    actionId,
  );
  if (!current) return undefined;
  const itemId = String(current.id);
  const deviceId = findSender(intake, { table: ITEM, itemId, current });
  const sent = deviceId === undefined ? undefined : intake.recall(ITEM.name, itemId, deviceId);
  return sent && { deviceId, startedFrom: sent.startedFrom };
}

/**
 * A corrective action is taken back by any tablet that hears of a good value. Whoever has measured that may not have
 * heard of the action, and so of nothing that was done in it. Gives that device, and what it knew.
 */
function findUnawareDevice(intake: Intake, actionId: string) {
  const action = intake.database.find(LIST, { id: actionId });
  const correction = findCorrection(intake, actionId);
  return action && correction && !intake.database.versionAt(LIST, action, correction.startedFrom)
    ? correction
    : undefined;
}

/** Whether somebody has deleted the list on this device, and not only heard there of a good value. */
const hasDeleted = (intake: Intake, listId: string): boolean =>
  intake.recall(DELETION, listId) !== undefined &&
  (findCorrection(intake, listId)?.deviceId ?? intake.deviceId) === intake.deviceId;

/** An answer to a list that others have deleted meanwhile is lost. Its person is told. */
export const watchForDeletion = (intake: Intake, given: GivenAnswer): void => {
  const { answer } = given;
  if (!isAnswered(answer) || isDerived(intake, answer)) return;
  // The links to the lists above arrive after the answer, if both are new.
  intake.atEnd(() => {
    const gone = findGone(intake, String(answer.listInstanceId));
    if (gone && !hasDeleted(intake, String(gone.id))) intake.noteUntold(given, { reason: ANSWER_TO_DELETED });
  });
};

/** Deletes a list that has come below a deleted one, such as a corrective action, unless somebody has submitted it. */
function deleteOpen(intake: Intake, id: Value): void {
  const list = intake.database.find(LIST, { id });
  if (list?.active === 1 && list.completionTime === null) intake.update(LIST, list, { active: 0 });
}

/** Over the live line, a list and its answers come before the link to the list above. */
export const watchLinked = (intake: Intake, { listInstanceId = null }: Row): void => {
  const answers = intake.database.query(
    `SELECT * FROM ${ITEM.name} WHERE listInstanceId = ?`,
    listInstanceId,
  );
  for (const answer of answers) watchForDeletion(intake, { table: ITEM, itemId: String(answer.id), answer });
  intake.atEnd(() => {
    if (findGone(intake, String(listInstanceId))) deleteOpen(intake, listInstanceId);
  });
};

/** Reads the lists below a deleted one that have not gone with it, since the device had not heard of them. */
const READ_LEFT_BELOW = `WITH RECURSIVE below(id) AS (
    SELECT ?1
    UNION SELECT list.id FROM below JOIN ItemResult item ON item.listInstanceId = below.id
    JOIN ItemResultSubListInstance link ON link.itemResultId = item.id AND link.active = 1
    ${JOIN_LIST_BELOW} AND list.active = 1)
  SELECT id FROM below WHERE id <> ?1`;

/** Tells people of their lost answers, apart from those that the device had heard of which has deleted the list. */
function tellOfDeletion(
  intake: Intake,
  table: SyncedTable,
  answers: readonly Row[],
  deleter: { readonly deviceId: string | undefined; readonly startedFrom: number },
): void {
  for (const answer of answers) {
    if (Number(answer[CHANGE_TIME]) <= deleter.startedFrom || isDerived(intake, answer)) continue;
    const itemId = String(answer.id);
    const sender = findSender(intake, { table, itemId, current: answer });
    if (sender !== undefined && sender !== deleter.deviceId)
      intake.noteUntold({ table, itemId, answer }, { reason: ANSWER_TO_DELETED, deviceId: sender });
  }
}

/**
 * To be called when a device deletes a list. People are told of their answers there, and what they have begun below it goes
 * as well. What they have submitted meanwhile stays, but may go with a list above.
 */
export function followDeletion(intake: Intake, { name }: SyncedTable, list: Row, startedFrom: number): void {
  const tableName = ANSWERS[name];
  if (tableName === undefined) return;
  const listId = String(list.id);
  intake.remember(DELETION, listId, { row: { active: list.active ?? null }, startedFrom: 0 });
  if (list.active === 0) return;
  const readAnswers = (id: Value) =>
    intake.database.query(
      `SELECT * FROM ${tableName} WHERE listInstanceId = ? AND completionTime IS NOT NULL`,
      id,
    );
  // The device may have answered the list as well, and what it sends next replaces these.
  const answers = readAnswers(listId);
  intake.atEnd(() => {
    const gone = findGone(intake, listId);
    if (!gone) return;
    const below = intake.database.query(READ_LEFT_BELOW, listId).map(({ id = null }) => id);
    const deleter = findUnawareDevice(intake, String(gone.id)) ?? { deviceId: intake.deviceId, startedFrom };
    tellOfDeletion(intake, tableOf({ tableName }), [...answers, ...below.flatMap(readAnswers)], deleter);
    for (const id of below) deleteOpen(intake, id);
  });
}

/** Whether a refused answer still doesn't count. Its list may have come back before its person was told. */
export const isStillLost = (intake: Intake, { table, itemId, reason }: RefusedRecord): boolean => {
  if (reason !== ANSWER_TO_DELETED) return true;
  const answer = intake.database.find(tableOf({ tableName: table }), { id: itemId });
  return answer !== undefined && findGone(intake, String(answer.listInstanceId)) !== undefined;
};
