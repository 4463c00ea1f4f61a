import { nowInSeconds, ONE_DAY_IN_SECONDS } from "../../core/time";
import type { SqlStatement } from "../../platform/sqlite";
import type { Connection } from "../Connection";
import { NoteLinkType } from "../entities/notes";
import { quoteName, quoteText } from "../sql";

/** The history screens go back this far. */
const KEPT_DAYS = 60;

export const marked = (tableName: string): string =>
  `SELECT itemId FROM DirtyEvent WHERE tableName = ${quoteText(tableName)}`;

const markedParents = (tableName: string, parentId: string): string =>
  `SELECT ${quoteName(parentId)} FROM ${quoteName(tableName)} WHERE id IN (${marked(tableName)})`;

const UNSENT_FILES = [marked("File"), "SELECT id FROM File WHERE uploaded = 0 AND local IS NOT NULL"];

const union = (queries: readonly string[]): string => queries.join(" UNION ");

const UNSENT_ITEMS = [
  marked("ItemResult"),
  marked("ItemResultHasPeripheral"),
  markedParents("ItemResultHasItemFlag", "itemResultId"),
  markedParents("ItemResultSubListInstance", "itemResultId"),
  markedParents("ItemResultValue", "itemResultId"),
  `SELECT itemResultId FROM ItemResultValue WHERE resultId IN (${union(UNSENT_FILES)})`,
  `SELECT linkId FROM Note WHERE linkType = ${NoteLinkType.ItemResult} AND id IN (${marked("Note")})`,
];
const UNSENT_AUDITS = [
  marked("ItemAudit"),
  marked("ItemAuditHasPeripheral"),
  markedParents("ItemAuditValue", "itemAuditId"),
];

/** SQL: whether something of a list has still to go up. Answers are found by their list, but not by their photo. */
const IS_UNSENT = `(syncedTime IS NULL OR id IN (${marked("ListInstance")})
  OR EXISTS (SELECT 1 FROM ItemResult item WHERE item.listInstanceId = ListInstance.id
    AND (item.id IN (${union(UNSENT_ITEMS)}) OR item.resultId IN (${union(UNSENT_FILES)})))
  OR EXISTS (SELECT 1 FROM ItemAudit audit WHERE audit.listInstanceId = ListInstance.id
    AND audit.id IN (${union(UNSENT_AUDITS)})))`;

/**
 * The list at the top, for a whole tree: it is deleted only when all its lists are completed and sent. A corrective
 * action names the list that raised it, which may itself be a sub-list.
 */
const TREE = `coalesce((SELECT above.rootListInstanceId FROM ListInstance above WHERE above.id = ListInstance.rootListInstanceId),
  rootListInstanceId, id)`;

/** Selects the lists of trees that were completed before the time ?1. */
export const FINISHED_LISTS = `SELECT id FROM ListInstance WHERE completionTime < ?1 AND ${TREE} NOT IN (
  SELECT ${TREE} FROM ListInstance
  WHERE (active = 1 AND coalesce(serverDeleted, 0) = 0 AND coalesce(completionTime, expireTime, ?1) >= ?1) OR ${IS_UNSENT})`;

export const finishedBefore = (): number => nowInSeconds() - KEPT_DAYS * ONE_DAY_IN_SECONDS;

/** The ids of completed lists that the device no longer needs. */
export const getCompletedPrunableRecords = async (connection: Connection): Promise<readonly string[]> => {
  const query: SqlStatement = [FINISHED_LISTS, [finishedBefore()]];
  return (await connection.executeSql([query])).map(({ id }) => String(id));
};
