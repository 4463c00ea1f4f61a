import {
  CompanyGlobalSettings,
  Group,
  InformationSubcategoryHasGroup,
  ItemResultSubListInstance,
  ListInstance,
  ListPermission,
} from "../../app/database/entities";
import { COMPLETE_PERMISSION } from "../../app/database/entities/lists";
import { CHANGE_TIME, type Row, type SyncedTable, tableOf } from "../data/tables";
import { differs, findChanges, only, without } from "./answerColumns";
import { mergeAnswer } from "./answers";
import { isAnswer } from "./answerTables";
import { resendChoices } from "./besideAnswers";
import { startOfNewRow } from "./createdTwice";
import { followDeletion, wasGoneBefore, watchForDeletion, watchLinked } from "./deletedLists";
import type { Intake, SentRow } from "./intake";
import { mergeLatest } from "./latest";
import { withReferenceNumber } from "./referenceNumbers";
import { isReplacedToo, noteBesideReplaced } from "./replacedAnswers";
import { completeSection } from "./sections";
import { isFlagOfOthers, isFlagOnRecord, noteSubmission } from "./submissions";

const SUBMISSION = ["completionTime", "submitTime", "submitPersonId"];
const PLAN = ["instanceTitle", "displayTime", "deadline", "expireTime", "assignedId"];
const SCORE = ["score", "maxPossibleScore"];
/**
 * Columns that say that something is finished. The first device to finish it does so for good, whatever others change
 * or delete that have not heard of it.
 */
const FINISHED: Readonly<Record<string, readonly string[] | undefined>> = {
  ListInstance: [...SUBMISSION, ...PLAN, ...SCORE, "active"],
  WorkOrderInstance: [...SUBMISSION, ...PLAN, "active"],
  AssetInstance: SUBMISSION,
  AnnouncementConfirmation: ["completionTime"],
};

/** Tables that say what people may do. Their rows are changed at the server alone. */
const RIGHTS: readonly SyncedTable[] = [
  CompanyGlobalSettings,
  Group,
  InformationSubcategoryHasGroup,
  ListPermission,
].map(tableOf);

/** Devices add nothing to them but who may complete a list that somebody has made. */
const isGrantedAtServer = (table: SyncedTable, { permissionType }: Row): boolean =>
  RIGHTS.includes(table) && permissionType !== COMPLETE_PERMISSION;

/** Columns that devices only read: their values are granted at the server. */
const GRANTED: Readonly<Record<string, readonly string[] | undefined>> = {
  Person: ["orgName", "adminAccess", "personHasContentGroupId", "protected"],
};

const withoutGrants = ({ name }: SyncedTable, row: Row): Row =>
  Object.fromEntries(Object.entries(row).filter(([column]) => !GRANTED[name]?.includes(column)));

const LINK = tableOf(ItemResultSubListInstance);
const LIST = tableOf(ListInstance);

/**
 * The columns of a row that stay as they are. A submitted corrective action also stays below the item that called for
 * it. So does one that somebody had deleted before an answer took it back, or it would return with the next answer.
 */
function findSettled(intake: Intake, table: SyncedTable, current: Row): readonly string[] {
  if (RIGHTS.includes(table)) return Object.keys(current);
  const granted = GRANTED[table.name];
  if (granted) return granted;
  if (table !== LINK) return current.completionTime == null ? [] : (FINISHED[table.name] ?? []);
  const { active, listInstanceId = null } = current;
  const list = intake.database.find(LIST, { id: listInstanceId });
  const isDeleted = active === 1 && wasGoneBefore(intake, String(listInstanceId));
  return list?.completionTime != null || isDeleted ? ["active"] : [];
}

/** Restores the list of a corrective action that comes back. Whoever restores it may not have heard that it was gone. */
function bringBackAction(intake: Intake, { listInstanceId = null }: Row): void {
  const list = intake.database.find(LIST, { id: listInstanceId });
  if (list?.active === 0) intake.update(LIST, list, { active: 1 });
}

/** Restores a deleted list that another device, which had not heard of it, has finished or planned. */
function bringBack(intake: Intake, listId: string): Row {
  const links = intake.database.query(
    `SELECT * FROM ${LINK.name} WHERE listInstanceId = ? AND active = 0`,
    listId,
  );
  for (const link of links) intake.update(LINK, link, { active: 1 });
  return { active: 1 };
}

const isPlanned = ({ isTopLevel, active }: Row): boolean => isTopLevel === 1 && active === 1;
const isDropped = ({ isTopLevel, active }: Row): boolean => isTopLevel === 0 && active === 0;

/**
 * Keeps a follow-up that somebody has planned while others, who had not heard of that, deleted the list above it. One that
 * an answer has taken back stays so.
 */
const keepPlanned = (intake: Intake, listId: string): void =>
  intake.atEnd(() => {
    const [deleted] = intake.database.query(
      `SELECT list.* FROM ${LIST.name} list JOIN ${LINK.name} link ON link.listInstanceId = list.id AND link.active = 1
        WHERE list.id = ? AND list.active = 0`,
      listId,
    );
    if (deleted) intake.update(LIST, deleted, { active: 1 });
  });

/**
 * The row as the device had it before its change. Until it gets the merged row, its next change starts from the row that
 * it sent last. So a batch that comes twice, because its answer was lost, changes nothing the second time.
 */
function findBefore(
  intake: Intake,
  table: SyncedTable,
  { row, startedFrom }: SentRow,
  current: Row,
): Row | undefined {
  // Whatever others have made of it since, it is on record as the device has it.
  if (isFlagOnRecord(intake, table, row)) return undefined;
  const last = intake.recall(table.name, table.entity.getDirtyItemId(row));
  if (last?.startedFrom === startedFrom) return last.row;
  return startedFrom === 0 && !last
    ? startOfNewRow(table, row, current)
    : intake.database.versionAt(table, current, startedFrom);
}

/**
 * Whether a device goes on sending a score of its own for a submitted list. Older versions of the application count that anew
 * whenever the list comes, and would be told of the right one for ever.
 */
function insistsOnScore(intake: Intake, listId: string, row: Row): boolean {
  const last = intake.recall(LIST.name, listId);
  return last !== undefined && !differs(SCORE, row, last.row);
}

/**
 * Takes in one row. Its time names the version that the device started from, and only columns that the device changed
 * since then count. In a column that both sides changed, the later arrival stands.
 */
export function mergeRow(intake: Intake, table: SyncedTable, sent: Row): void {
  const { [CHANGE_TIME]: version, ...row } = sent;
  const startedFrom = Number(version ?? 0);
  const current = intake.database.find(table, row);
  if (!current && isGrantedAtServer(table, row)) return;

  const itemId = table.entity.getDirtyItemId(row);
  const replaced = noteBesideReplaced(intake, { table, row }, current);
  const givesWay = replaced ? isReplacedToo(intake, replaced) : isFlagOfOthers(intake, table, row);
  if (givesWay) {
    // The device gets its change back.
    if (current) intake.update(table, current, {});
    else intake.insert(table, { ...row, active: 0 });
    intake.remember(table.name, itemId, { row, startedFrom });
    return;
  }

  const isSubmission =
    FINISHED[table.name] !== undefined && current?.completionTime == null && row.completionTime != null;
  if (isSubmission) {
    noteSubmission(intake, itemId);
    intake.atEnd(() => completeSection(intake, itemId));
  }
  if (!current) {
    intake.insert(table, withReferenceNumber(intake, table, withoutGrants(table, row)));
    intake.remember(table.name, itemId, { row, startedFrom });
    if (isAnswer(table)) watchForDeletion(intake, { table, itemId, answer: row });
    if (table === LINK) watchLinked(intake, row);
    return;
  }

  const isResent = isAnswer(table) && resendChoices(intake, itemId, startedFrom);
  const before = findBefore(intake, table, { row, startedFrom }, current);
  if ((isPlanned(row) && isDropped(current)) || (isPlanned(current) && isDropped(row)))
    keepPlanned(intake, itemId);
  // A device that has heard of a deletion may send the row as well, for example with new counts.
  if (row.active === 0 && before?.active !== 0) followDeletion(intake, table, current, startedFrom);
  const settled = findSettled(intake, table, current);
  const changed = Object.fromEntries(
    Object.entries(findChanges(current, row)).filter(
      ([name, value]) => !(before && value === (before[name] ?? null)) && !settled.includes(name),
    ),
  );
  // Others may have sent a score that counts an answer which the list was submitted without.
  if (isSubmission) Object.assign(changed, findChanges(current, only(row, SCORE)));
  const isWanted = isSubmission || changed.active === 1;
  if (isWanted && FINISHED[table.name]?.includes("active")) Object.assign(changed, bringBack(intake, itemId));
  if (table === LINK && changed.active === 1) bringBackAction(intake, current);
  const changes = isAnswer(table)
    ? mergeAnswer(intake, { table, itemId, current, before, row, startedFrom }, changed)
    : mergeLatest(table, { row, current }, changed);
  const untold = settled.includes("score") && insistsOnScore(intake, itemId, row) ? SCORE : [];
  if (changes) intake.remember(table.name, itemId, { row, startedFrom });

  // A device that holds back newer server rows while its own wait must get the merged row afterwards.
  const news = without({ ...findChanges({ ...current, ...changes }, row), ...changes }, untold);
  if (isResent || Object.keys(news).length > 0) intake.update(table, current, changes ?? {});
}
